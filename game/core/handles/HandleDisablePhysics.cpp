#include "game/core/handles/HandleDisablePhysics.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

void HandleDisablePhysics::Do() { Physics::SetRunning(false); }
void HandleDisablePhysics::Undo() { Physics::SetRunning(true); }
void HandleDisablePhysics::Describe(TypeBuilder<HandleDisablePhysics>& type) {
    type.Name("Game", "Framework.Utility.HandleDisablePhysics");
    type.Base<HandleExecuteAction>();
}
template struct Registered<HandleDisablePhysics>;
