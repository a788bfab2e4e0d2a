#include "engine/scene/Phases.h"

namespace engine {

void Phases::RouteTouches() {}

void Phases::LayOut() {}

}
