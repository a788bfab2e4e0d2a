#include "engine/scene/frame/Phases.h"
#include "engine/device/App.h"
#include "engine/device/Fingers.h"
#include "engine/device/Keyboard.h"
#include "engine/device/Web.h"

namespace engine {

void Phases::TakeInput() {
    Fingers::BeginFrame();
    App::TakeBackPress();
    Keyboard::BeginFrame();
}

bool Phases::Transfer() { return Web::Transfer(); }

}
