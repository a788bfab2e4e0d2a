#include "engine/physics/TriggersHidden.h"

namespace engine {

int TriggersHidden::living = 0;

TriggersHidden::TriggersHidden() { ++living; }
TriggersHidden::~TriggersHidden() { --living; }

}
