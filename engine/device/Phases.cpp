#include "engine/scene/Phases.h"

namespace engine {

void Phases::TakeInput() {}

void Phases::Transfer() {}

}
