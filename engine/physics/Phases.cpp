#include "engine/physics/Simulation.h"
#include "engine/scene/frame/Phases.h"

namespace engine {

void Phases::Simulate() {
    if (Simulation::Get().isRunning) Simulation::Get().Step();
}

}
