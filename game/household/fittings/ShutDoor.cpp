#include "game/household/fittings/ShutDoor.h"
#include <algorithm>
#include <vector>
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sockets/ISensitive.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/kit/Objects.h"

static constexpr float SecondsToOpen = 0.4f, MostSecondsToOpen = 1.2f;  // a socket takes a thing before that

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
    const auto cameras = ZDCameraManager::Instance();
    for (const Ref<IInput>& held : cameras->GetCurrentObjects()) {
        auto* thing = dynamic_cast<ZDDraggableObject*>(held.Get());
        if (!thing || !thing->isMoving) continue;
        const Finger* finger = Fingers::Find(cameras->FingerOn(thing));
        const bool isLetGo = finger && finger->phase == FingerPhase::Ended;
        if (const float wait = isLetGo ? SecondsUntilRoomFor(*thing, position) : 0) {
            Knock(position);
            thing->WaitWhenLetGo(wait);
        } else {
            StartRoutine(Answer(thing, position));
        }
    }
}

/// What a child brings there goes in. A doll stays before a curtain. None: 0.
float ShutDoor::SecondsUntilRoomFor(ZDDraggableObject& thing, Vec2 position) const {
    if (thing.IsWantedBelow() || RightPlace::IsDollOrPet(thing)) return 0;
    if (inside && inside->Below<ZDPlacementCollider>(Inactive::Include)) return SecondsToOpen;
    std::vector<Ref<ZDSocket>> places;
    if (inside) inside->AllBelow(places, Inactive::Include);
    for (const Ref<ISensitive>& region : thing.Physics()->GetSensitivesUnderMe(position, false, 0))
        if (auto* socket = dynamic_cast<ZDSocket*>(region.Get())) places.push_back(socket);
    const bool hasRoom = std::ranges::any_of(places, [&](const Ref<ZDSocket>& place) {
        const ZDSocketTag* tag = thing.ContainsSocketTag(place->socketTag);
        return tag && !tag->onlyDetectHover;
    });
    return hasRoom ? MostSecondsToOpen : 0;
}

void ShutDoor::Knock(Vec2 position) {
    Ref<ZDClickableObject> door =
        Kit::FindAt<ZDClickableObject>(position, ZDCameraManager::Instance()->interactiveLayer);
    if (!door || !IsShut()) return;
    door->PressDown(position);
    door->SimulatePointerUp(position);
}

Routine ShutDoor::Answer(Ref<ZDDraggableObject> thing, Vec2 position) {
    co_await EndOfFrame();  // whoever wants it has taken it now
    if (!thing || !thing->IsFalling()) co_return;
    // What falls past an open door may end behind it.
    while (thing && thing->IsFalling() &&
           Physics::Distance(*thing->Physics()->DraggableCollider(), *front).distance <= 0)
        co_await NextFrame();
    Knock(position);
}

namespace {
/// As large as it is while the leaf is shut. One that stands open is folded: narrower than it is high.
Box AreaWhenShut(const ShutDoor& door) {
    Transform& leaf = *door.Place().Parent();
    const Vec3 scale = leaf.Scale();
    leaf.SetScale({scale.y, scale.y, scale.z});
    const Box area = door.Owner().Get<Collider>()->Bounds();
    leaf.SetScale(scale);
    return area;
}

bool IsWithin(const Box& part, const Box& whole) {
    return part.Min().x >= whole.Min().x && part.Min().y >= whole.Min().y && part.Max().x <= whole.Max().x &&
           part.Max().y <= whole.Max().y;
}

/// Whoever is let go before a shut curtain, but at an edge of the place that it does not cover, would come behind it.
void CheckPlaceBehindDoors(ISensitive& place, ContentCheck& check) {
    Ref<Collider> area = place.Owner().Get<Collider>();
    if (!area || place.Owner().Above<ZDDraggableObject>() || place.Owner().Get<ShutDoor>()) return;
    const Box middle{area->Bounds().center, {}};
    const ShutDoor* front = nullptr;
    Box covered = middle;  // by both halves of a curtain
    for (ShutDoor* door : check.All<ShutDoor>()) {
        Ref<ISensitive> barrier = door->Owner().Get<ISensitive>();
        if (!barrier || !RenderUtilities::IsAInFront(barrier->SortingGroup(), place.SortingGroup())) continue;
        const Box box = AreaWhenShut(*door);
        if (!IsWithin(middle, box)) continue;
        covered = covered.Joined(box);
        front = door;
    }
    if (front && !IsWithin(area->Bounds(), covered))
        check.Report(place.Owner(), "",
                     check.PathOf(place.Owner()) + " reaches beyond " + check.PathOf(front->Owner()) + " before it");
}

const bool arePlacesChecked = ContentCheck::Add<ISensitive>(CheckPlaceBehindDoors);
}

void ShutDoor::Describe(TypeBuilder<ShutDoor>& type) {
    type.Name("Game", "ShutDoor");
    type.Base<ZDBehaviour>();
    type.Field("inside", &ShutDoor::inside);
}
template struct Registered<ShutDoor>;
