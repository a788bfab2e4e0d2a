#include "engine/physics/Simulation.h"
#include "engine/scene/Phases.h"

namespace engine {

void Phases::Simulate() {
    if (Simulation::Get().isRunning) Simulation::Get().Step();
}

}
