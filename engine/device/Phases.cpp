#include "engine/scene/frame/Phases.h"
#include "engine/device/App.h"
#include "engine/device/Fingers.h"
#include "engine/device/Web.h"

namespace engine {

void Phases::TakeInput() {
    Fingers::BeginFrame();
    App::TakeBackPress();
}

bool Phases::Transfer() { return Web::Transfer(); }

}
