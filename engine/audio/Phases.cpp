#include "engine/scene/Phases.h"

namespace engine {

void Phases::AdvanceSounds() {}

void Phases::PlaceSounds() {}

}
