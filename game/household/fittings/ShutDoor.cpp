#include "game/household/fittings/ShutDoor.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"

void ShutDoor::Start() {
    if (Fill(front)) ZDCameraManager::Instance()->onPointerUp.Add(this, &ShutDoor::HandleFinger);
}

bool ShutDoor::IsShut() const { return Owner().IsActiveInHierarchy() && !(inside && inside->IsActive()); }

void ShutDoor::HandleFinger(Vec2 position) {
    if (!IsShut() || !front->Contains(position)) return;
    for (const Ref<IInput>& held : ZDCameraManager::Instance()->GetCurrentObjects())
        if (auto* thing = dynamic_cast<ZDDraggableObject*>(held.Get()); thing && thing->isMoving)
            StartRoutine(Answer(thing, position));
}

Routine ShutDoor::Answer(Ref<ZDDraggableObject> thing, Vec2 position) {
    co_await EndOfFrame();  // whoever wants it has taken it now
    if (!thing || !thing->IsFalling()) co_return;
    while (thing && thing->Physics()->DraggableCollider()->Contains(position)) co_await NextFrame();
    ZDCameraManager& fingers = *ZDCameraManager::Instance();
    const Ref<IInput> met = fingers.GetObjectAtPosition(position, fingers.interactiveLayer);
    if (auto* door = dynamic_cast<ZDClickableObject*>(met.Get()); door && IsShut()) door->PressDown(position);
}

void ShutDoor::Describe(TypeBuilder<ShutDoor>& type) {
    type.Name("Game", "ShutDoor");
    type.Base<ZDBehaviour>();
    type.Field("inside", &ShutDoor::inside);
}
template struct Registered<ShutDoor>;
