#include "engine/scene/frame/Phases.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Touches.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

void Phases::RouteTouches() {
    Canvas::FitAll();
    Touches::Route();
    InputField::TakeTyped();
}

void Phases::LayOut() {
    Canvas::FitAll();  // the steps may have changed a camera or a canvas
    LayoutGroup::LayOutAll();
}

}
