#include "engine/scene/Phases.h"
#include "engine/ui/Canvas.h"

namespace engine {

void Phases::RouteTouches() {
    Canvas::FitAll();
}

void Phases::LayOut() {
    Canvas::FitAll();                          // the steps may have changed a camera or a canvas
}

}
