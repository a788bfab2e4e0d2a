#include "game/household/fittings/ShutDoor.h"
#include <algorithm>
#include <vector>
#include "engine/content/ContentCheck.h"
#include "engine/core/Clock.h"
#include "engine/core/LentList.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/Ground.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/resting/Sight.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ISensitive.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/kit/Objects.h"

static constexpr float MostSecondsToOpen = 1.2f;  // a socket takes a thing before that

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
    const bool isOpening = Clock::Frame() < openFrame;
    if (!(isOpening || IsShut()) || !front->Contains(position)) return;
    ZDCameraManager& cameras = *ZDCameraManager::Instance();
    // Somebody may stand before it.
    auto* door = dynamic_cast<ZDClickableObject*>(Sight::TakenAt(position, cameras.interactiveLayer).Get());
    if (!door && !isOpening) return;
    for (const Ref<IInput>& held : cameras.GetCurrentObjects()) {
        auto* thing = dynamic_cast<ZDDraggableObject*>(held.Get());
        const Finger* finger = thing && thing->isMoving ? Fingers::Find(cameras.FingerOn(thing)) : nullptr;
        Vec2 place;
        if (!finger || finger->phase != FingerPhase::Ended || !cameras.TryGetWorldPosition(finger->id, place) ||
            place != position)
            continue;
        if (thing->pointerHoldPosition != position) thing->PointerHold(position, finger->id, thing->FirstHeldOrder);
        if (!held || !thing->isMoving || thing->IsWantedBelow()) continue;
        if (!isOpening) {
            const float wait = SecondsUntilRoomFor(*thing, *door, position);
            if (wait == 0) continue;
            openFrame = Clock::Frame() + Clock::Frames(wait);
            door->PressDown(position);
            door->SimulatePointerUp(position);
        }
        if (RightPlace::IsDollOrPet(*thing)) continue;  // she stands before it, and a finger takes her in from there
        thing->WaitWhenLetGo(static_cast<float>(openFrame - Clock::Frame()) * Clock::FrameTime);
    }
}

namespace {
/// While this lives the leaf is away, and what is behind it is there: so one can ask what would lie there.
class ImaginedOpen {
public:
    ImaginedOpen(const ZDClickableObject& door, SceneObject* inside) : inside(inside) {
        LentList<Ref<SpriteRenderer>> pictures;
        door.Owner().AllBelow(*pictures);
        leaf->assign(pictures->begin(), pictures->end());
        leaf->push_back(door.Owner().Get<Collider>());
        std::erase_if(*leaf, [&](const Ref<Component>& part) {
            return !part || !part->IsEnabled() || (inside && part->Place().IsPartOf(inside->Place()));
        });
        for (const Ref<Component>& part : *leaf) part->SetEnabled(false);
        if (inside) inside->SetActive(true);
    }
    ~ImaginedOpen() {
        if (inside) inside->SetActive(false);
        for (const Ref<Component>& part : *leaf) part->SetEnabled(true);
    }

private:
    SceneObject* inside;
    LentList<Ref<Component>> leaf;
};
}

/// What a child brings there goes in. None: 0.
float ShutDoor::SecondsUntilRoomFor(ZDDraggableObject& thing, ZDClickableObject& door, Vec2 position) const {
    LentList<Ref<ISensitive>> places, parts;
    thing.Physics()->CollectSensitives(*places, position, false, 0);
    // Those that are off while it is shut, as in an oven.
    if (Transform* behind = inside ? &inside->Place() : door.Place().Parent())
        behind->Owner().AllBelow(*parts, Inactive::Include);
    std::ranges::copy_if(*parts, std::back_inserter(*places), [&](const Ref<ISensitive>& part) {
        if (Ref<Body> body = part->Owner().Get<Body>(); body && !body->IsSimulated()) return false;  // below in a pile
        return inside || front->Contains(part->WorldPosition());
    });
    const bool isDoll = RightPlace::IsDollOrPet(thing);
    bool isWanted = false;
    for (const Ref<ISensitive>& place : *places) {
        const bool isBehind = (inside && place->Place().IsPartOf(inside->Place())) ||
                              RenderUtilities::IsAInFront(door.SortingGroup(), place->SortingGroup());
        if (!isBehind) continue;
        const auto* socket = dynamic_cast<const ZDSocket*>(place.Get());  // nobody is called out for another one
        Ref<ZDDraggableObject> one = isDoll && socket && socket->DiscardLastItem ? socket->FirstChild() : nullptr;
        // A curtain stays drawn around whoever showers, though a cat would find room there; but not around the cat.
        if (one && RightPlace::IsDollOrPet(*one) && !RightPlace::IsOfDollOrPet(*socket) &&
            (BottomMenu::IsDoll(one->Owner()) || RightPlace::IsMeantFor(thing, *socket)))
            return 0;
        isWanted |= !one && RightPlace::HasRoomFor(*place, thing);
    }
    if (isWanted) return MostSecondsToOpen;
    if (isDoll) return 0;  // on no shelf
    Ref<ZDPlacementCollider> shelf = Ground::ShelfFor(thing, position);
    const ImaginedOpen open(door, inside);
    Ref<ZDPlacementCollider> shelfBehind = Ground::ShelfFor(thing, position);
    return shelfBehind && shelfBehind != shelf ? secondsToOpen : 0;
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
    type.Field("secondsToOpen", &ShutDoor::secondsToOpen);
}
template struct Registered<ShutDoor>;
