#include "engine/scene/frame/Phases.h"
#include "engine/physics/Simulation.h"

namespace engine {

void Phases::Simulate() {
    if (Simulation::Get().isRunning) Simulation::Get().Step();
}

}
