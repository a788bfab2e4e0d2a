#include "game/core/resting/Ground.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include "engine/core/LentList.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/TriggersHidden.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/Falling.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/resting/Sight.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/Cushion.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
GroundHit LiftOntoSurface(ZDPhysics& physics, bool mayGoUnderFloor) {
    constexpr float Depth = 0.1f;  // so deep things stick in it
    const GroundHit ground = physics.PlacementHit(0);
    if (!ground.surface || ground.surface->Collider()->IsTrigger()) return ground;
    const float foot = physics.Foot(), lowest = ground.surface->Top() - Depth;
    if (foot < lowest && !(foot <= -Depth && mayGoUnderFloor)) physics.SetFoot(lowest);
    return ground;
}

// What was let go below the floor line is put back above it, to fall onto it.
void RaiseAboveFloor(ZDPhysics& physics) {
    TriggersHidden guard;
    const RayHit floor = engine::Physics::Ray({physics.WorldPositionX(), physics.Foot()}, {0, 1}, INFINITY,
                                              LayerMask::Of(PhysicsLayer::L_FLOOR));
    Ref<ZDPlacementCollider> ground = floor.collider ? floor.collider->Owner().Get<ZDPlacementCollider>() : nullptr;
    if (ground) physics.SetFoot(ground->Top() + physics.SupportCollider()->Bounds().extents.y + 0.01f);
}

// A table top is painted thicker than the line on which things stand. What a finger lets go on the front of it hangs a
// little below that line, and would fall to the floor; what it lets go a little above a low one would stand behind it,
// where the floor is deep. So whatever is near the line stands on the table, and a toy that hangs down before a seat,
// on that, unless the finger points below it. Dolls are let go in the air anywhere, and belong on the floor.
Ref<ZDPlacementCollider> PutOntoTable(ZDDraggableObject& thing) {
    constexpr float NearTable = 0.5f, SeatFront = 0.4f, Longest = 1.5f;  // a broom stands before the seat
    if (BottomMenu::IsDoll(thing.Owner()) || thing.IsKeptBySocket()) return nullptr;
    ZDPhysics& physics = *thing.Physics();
    const float finger = thing.pointerUpPosition.y, foot = physics.Foot();
    const float lowest = foot - NearTable, highest = std::max(foot, finger) + NearTable;
    TriggersHidden guard;
    auto tableAt = [&](float x) -> Ref<Collider> {
        std::array<RayHit, 16> hits;  // a bench may stand behind the table
        const int count =
            engine::Physics::RayAll({x, lowest}, {0, 1}, highest - lowest, LayerMask::Of(PhysicsLayer::L_SHELF), hits);
        for (const RayHit& table : std::span(hits).first(static_cast<size_t>(count))) {
            if (ZDUtilities::IsChildOf(*table.collider, thing)) continue;  // a scooter has a seat itself
            const float top = table.collider->Bounds().Max().y;            // a mattress is thick
            const Ref<ZDHovering>& over = thing.currentHoverObject;
            if (over && over->WorldPositionY() < top && !ZDUtilities::IsChildOf(*over, *table.collider))
                continue;  // a bowl may stand under a shelf; the sand is in the pit, and the loaf on its block
            const bool isPointedAt =
                top < finger + SeatFront && top < foot + Longest && table.collider->Owner().Get<Cushion>();
            if (!isPointedAt && (top < lowest || top >= foot + NearTable)) continue;
            if (!std::ranges::count(thing.collidersListOverDragables, table.collider)) return table.collider;
        }
        return nullptr;
    };
    const Box base = physics.SupportCollider()->Bounds();
    Ref<Collider> table = tableAt(physics.WorldPositionX());
    if (!table && tableAt(base.Max().x)) table = tableAt(base.Min().x);  // it may be let go between two seats
    if (!table) return nullptr;
    physics.SetFoot(table->Bounds().Max().y + 0.01f);
    return table->Owner().Get<ZDPlacementCollider>();
}

// What `ask` finds out while the thing stands on that, with its foot so high.
bool Imagine(ZDDraggableObject& thing, ZDPlacementCollider& surface, float foot, auto&& ask) {
    const float height = thing.WorldPositionY();
    thing.Physics()->SetFoot(foot);
    thing.StandOn(surface);
    const bool answer = ask();
    thing.SetWorldPositionY(height);
    return answer;
}

// Wherever it rolled there, it or something else could not be seen, such as the face of who sleeps in a cot; or it is
// let go before a shut door of the same furniture, as of a wardrobe with shoes below.
bool WouldBeLostOn(ZDPlacementCollider& surface, ZDDraggableObject& thing) {
    if (surface.Collider()->IsTrigger() || surface.Owner().Layer() == PhysicsLayer::L_FLOOR) return false;
    return Imagine(thing, surface, surface.Top(), [&] { return !RollingAside::WayFor(thing); }) ||
           Sight::IsHiddenForGood(thing, Sight::Little, surface.Place().Parent());
}
}

GroundHit Ground::Below(ZDDraggableObject& thing, bool isLetGo) {
    ZDPhysics& physics = *thing.Physics();
    if (isLetGo)
        if (Ref<ZDPlacementCollider> table = PutOntoTable(thing)) return {table};
    auto menu = BottomMenu::Instance();
    const bool isOverMenu =
        menu && menu->isVisible && thing.pointerUpPosition.y < 0 && BottomMenu::IsDoll(thing.Owner());
    const GroundHit ground = LiftOntoSurface(physics, isOverMenu);
    if (ground.surface || isOverMenu) return ground;
    if (const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom(); room && isLetGo) {
        const float width = physics.DraggableCollider()->Bounds().Size().x, x = thing.WorldPositionX();
        thing.SetWorldPositionX(std::min(std::max(x, room->leftLimit + width), room->rightLimit - width));
    }
    RaiseAboveFloor(physics);
    return LiftOntoSurface(physics, false);  // above the floor it may stick in a basket that stands there
}

GroundHit Ground::WhereFound(ZDDraggableObject& thing, GroundHit ground, bool isLetGo) {
    while (ground.surface && WouldBeLostOn(*ground.surface, thing)) {
        Falling::PassBy(thing, *ground.surface->Collider());
        thing.SetWorldPositionY(thing.positionWhenPointerIsUp.y);  // it may have been lifted onto that
        ground = {isLetGo ? PutOntoTable(thing) : nullptr};        // a seat on a full bench may be free
        if (!ground.surface) ground = thing.Physics()->PlacementHit(0, thing.collidersListOverDragables);
        if (ground.surface) thing.StandOn(*ground.surface);
    }
    return ground;
}

Ref<ZDPlacementCollider> Ground::ShelfFor(ZDDraggableObject& held, Vec2 finger) {
    const Vec2 place = held.WorldPosition();
    held.pointerUpPosition = finger;
    held.Physics()->SetSimulated(true);  // its area counts, too
    LentList<Ref<Collider>> full;
    Ref<ZDPlacementCollider> surface = PutOntoTable(held);
    if (!surface) surface = held.Physics()->PlacementHit(0).surface;
    while (surface && WouldBeLostOn(*surface, held)) {
        full->push_back(surface->Collider());
        surface = held.Physics()->PlacementHit(0, *full).surface;
    }
    ZDUtilities::FreeTransform(held);
    held.SetWorldPosition(place);
    held.Physics()->SetSimulated(false);
    return surface && surface->Owner().Layer() == PhysicsLayer::L_SHELF ? surface : nullptr;
}

void Ground::LeaveShelf(ZDDraggableObject& thing) {
    if (!thing.IsLoose() || !RollingAside::IsOnShelf(thing)) return;
    Ref<ZDPlacementCollider> surface = RollingAside::SurfaceBelow(thing);
    thing.positionWhenPointerIsUp = thing.WorldPosition();
    thing.cameByItself = true;
    // Else it would land here again, a hair higher than imagined, and try to leave for ever.
    if (!WouldBeLostOn(*surface, thing)) return;
    thing.BeginDrop();
    WhereFound(thing, {surface}, false);
}

bool Ground::LandsBesideOther(ZDDraggableObject& thing, GroundHit& ground) {
    ZDPhysics& physics = *thing.Physics();
    auto* input = dynamic_cast<Component*>(physics.IsOverIInput(thing.pointerUpPosition).Get());
    Ref<ZDDraggableObject> other = input ? input->Owner().Above<ZDDraggableObject>() : nullptr;
    if (!other || other->IsParked()) return false;
    // An area may reach past the picture, as that of somebody who sits beside the shelf. But beside the plate on the
    // table one means the table, and not the bench behind it.
    const std::array<IRequireOrderAndLayerUpdate*, 1> some{other.Get()};
    const bool isOnShelf = ground.surface && ground.surface->Owner().Layer() == PhysicsLayer::L_SHELF;
    if (isOnShelf && other->HoldingSocket() && !Sight::SeenAt(thing.pointerUpPosition, some, thing)) return false;
    const float foot = physics.Foot(), otherFoot = other->Physics()->Foot(), way = otherFoot - foot;
    if (way >= 0) return false;
    GroundHit below = physics.PlacementHit(way);
    if (below.surface == ground.surface) ground.isInside = below.isInside;  // above who stands at the front it falls
    auto isHidden = [&] { return Sight::IsHiddenForGood(thing); };
    if (below.surface && (!below.isInside || Imagine(thing, *below.surface, below.height, isHidden)))
        below = physics.SolidBelow(way);  // it will fall on, to the front
    thing.expectedHeight = below.height;
    if (below.surface) below.surface->UpdateOrdering();
    if (!thing.IgnoreHeightInterval(foot, otherFoot, other)) return false;
    ground = physics.PlacementHit(way, thing.collidersListOverDragables);
    return true;
}
