#include "game/household/fittings/ShutDoor.h"
#include <algorithm>
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/Objects.h"

void ShutDoor::Start() {
    if (Fill(front)) ZDCameraManager::Instance()->onPointerUp.Add(this, &ShutDoor::HandleFinger);
}

// A leaf that slides or folds away is still shown then, and takes its barrier along.
static bool IsLeafAway(const ShutDoor& front) {
    std::vector<Ref<Component>> above;
    front.Owner().AllAbove(above);
    return std::ranges::any_of(above, [](const Ref<Component>& each) {
        const auto* door = dynamic_cast<const IFixture*>(each.Get());
        return door && door->KeptState() != 0;
    });
}

bool ShutDoor::IsShut() const {
    return Owner().IsActiveInHierarchy() && !(inside ? inside->IsActive() : IsLeafAway(*this));
}

void ShutDoor::HandleFinger(Vec2 position) {
    if (!IsShut() || !front->Contains(position)) return;
    for (const Ref<IInput>& held : ZDCameraManager::Instance()->GetCurrentObjects())
        if (auto* thing = dynamic_cast<ZDDraggableObject*>(held.Get()); thing && thing->isMoving)
            StartRoutine(Answer(thing, position));
}

Routine ShutDoor::Answer(Ref<ZDDraggableObject> thing, Vec2 position) {
    co_await EndOfFrame();  // whoever wants it has taken it now
    if (!thing || !thing->IsFalling()) co_return;
    // What falls past an open door may end behind it.
    while (thing && thing->IsFalling() &&
           Physics::Distance(*thing->Physics()->DraggableCollider(), *front).distance <= 0)
        co_await NextFrame();
    Ref<ZDClickableObject> door =
        Kit::FindAt<ZDClickableObject>(position, ZDCameraManager::Instance()->interactiveLayer);
    if (!door || !IsShut()) co_return;
    door->PressDown(position);
    door->SimulatePointerUp(position);
}

void ShutDoor::Describe(TypeBuilder<ShutDoor>& type) {
    type.Name("Game", "ShutDoor");
    type.Base<ZDBehaviour>();
    type.Field("inside", &ShutDoor::inside);
}
template struct Registered<ShutDoor>;
