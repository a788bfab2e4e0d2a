#pragma once

namespace engine {

/// Everything that waits and whose moment has come. Only FrameLoop.cpp calls these.
namespace Due {
void Timers();
void RoutinesBehindPhysics();
void Routines();  // whose wait for time is over
void LateRoutines();
void RoutinesAtEndOfFrame();
void Tasks();  // posted actions first
}

}
