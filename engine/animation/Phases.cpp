#include "engine/scene/Phases.h"

namespace engine {

void Phases::Animate() {}

}
