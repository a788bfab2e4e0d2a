#include "engine/device/App.h"
#include "engine/scene/Phases.h"

namespace engine {

void Phases::TakeInput() { App::TakeBackPress(); }

bool Phases::Transfer() { return false; }

}
