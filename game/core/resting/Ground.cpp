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
Ref<ZDPlacementCollider> LiftOntoSurface(ZDPhysics& physics, bool mayGoUnderFloor) {
    constexpr float Depth = 0.1f;  // so deep things stick in it
    Ref<ZDPlacementCollider> surface = physics.PlacementHit(0);
    if (!surface || surface->Collider()->IsTrigger()) return surface;
    const float foot = physics.Foot(), lowest = surface->Top() - Depth;
    if (foot < lowest && !(foot <= -Depth && mayGoUnderFloor)) physics.SetFoot(lowest);
    return surface;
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
            if (thing.currentHoverObject && !ZDUtilities::IsChildOf(*thing.currentHoverObject, *table.collider))
                continue;  // a bowl may stand under a shelf; the sand is in the pit, and the loaf on its block
            const float top = table.collider->Bounds().Max().y;  // a mattress is thick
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
    if (surface.Collider()->IsTrigger() || surface.Owner().Layer() != PhysicsLayer::L_SHELF) return false;
    return Imagine(thing, surface, surface.Top(), [&] { return !RollingAside::WayFor(thing); }) ||
           Sight::IsHiddenForGood(thing, 1, surface.Place().Parent());
}
}

Ref<ZDPlacementCollider> Ground::Below(ZDDraggableObject& thing, bool isLetGo) {
    ZDPhysics& physics = *thing.Physics();
    if (isLetGo)
        if (Ref<ZDPlacementCollider> table = PutOntoTable(thing)) return table;
    auto menu = BottomMenu::Instance();
    const bool isOverMenu =
        menu && menu->isVisible && thing.pointerUpPosition.y < 0 && BottomMenu::IsDoll(thing.Owner());
    Ref<ZDPlacementCollider> surface = LiftOntoSurface(physics, isOverMenu);
    if (surface || isOverMenu) return surface;
    if (const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom(); room && isLetGo) {
        const float width = physics.DraggableCollider()->Bounds().Size().x, x = thing.WorldPositionX();
        thing.SetWorldPositionX(std::min(std::max(x, room->leftLimit + width), room->rightLimit - width));
    }
    RaiseAboveFloor(physics);
    return LiftOntoSurface(physics, false);  // above the floor it may stick in a basket that stands there
}

static bool IsAtPress(const ZDDraggableObject& thing, Vec2 finger) {
    constexpr float AsGoodAsThere = 0.2f;
    return (finger - thing.pointerDownPosition).Length() < AsGoodAsThere;
}
bool Ground::IsWhereTaken(const ZDDraggableObject& thing) { return IsAtPress(thing, thing.pointerUpPosition); }
bool Ground::IsWhereItLay(const ZDDraggableObject& thing) { return IsWhereItLay(thing, thing.pointerUpPosition); }
bool Ground::IsWhereItLay(const ZDDraggableObject& thing, Vec2 finger) {
    return !thing.cameByItself && IsAtPress(thing, finger);
}

Ref<ZDPlacementCollider> Ground::WhereFound(ZDDraggableObject& thing, Ref<ZDPlacementCollider> surface, bool isLetGo) {
    while (!IsWhereItLay(thing) && surface && WouldBeLostOn(*surface, thing)) {
        Falling::PassBy(thing, *surface->Collider());
        thing.SetWorldPositionY(thing.positionWhenPointerIsUp.y);  // it may have been lifted onto that
        surface = isLetGo ? PutOntoTable(thing) : nullptr;         // a seat on a full bench may be free
        if (!surface) surface = thing.Physics()->PlacementHit(0, thing.collidersListOverDragables);
        if (surface) thing.StandOn(*surface);
        thing.MakeWay();  // also when a save comes before it has landed
    }
    return surface;
}

Ref<ZDPlacementCollider> Ground::ShelfFor(ZDDraggableObject& held, Vec2 finger) {
    const Vec2 place = held.WorldPosition();
    held.pointerUpPosition = finger;
    held.Physics()->SetSimulated(true);  // its area counts, too
    LentList<Ref<Collider>> full;
    Ref<ZDPlacementCollider> surface = PutOntoTable(held);
    if (!surface) surface = held.Physics()->PlacementHit(0);
    while (surface && WouldBeLostOn(*surface, held)) {
        full->push_back(surface->Collider());
        surface = held.Physics()->PlacementHit(0, *full);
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
    WhereFound(thing, surface, false);
    thing.MakeWay();  // also when a save comes before it has landed
}

bool Ground::LandsBesideOther(ZDDraggableObject& thing, Ref<ZDPlacementCollider>& surface) {
    if (IsWhereItLay(thing)) return false;
    ZDPhysics& physics = *thing.Physics();
    auto* input = dynamic_cast<Component*>(physics.IsOverIInput(thing.pointerUpPosition).Get());
    Ref<ZDDraggableObject> other = input ? input->Owner().Above<ZDDraggableObject>() : nullptr;
    if (!other || other->IsParked()) return false;
    const float foot = physics.Foot(), otherFoot = other->Physics()->Foot(), way = otherFoot - foot;
    if (way >= 0) return false;
    Ref<ZDPlacementCollider> below = physics.PlacementHit(way, &thing.expectedHeight);
    auto isHidden = [&] { return Sight::IsHiddenForGood(thing); };
    if (below && (!below->IsRayOriginPointOverlapedCollHit() || Imagine(thing, *below, thing.expectedHeight, isHidden)))
        below = physics.SolidBelow(way, &thing.expectedHeight);  // it will fall on, to the front
    if (below) below->UpdateOrdering();
    if (!thing.IgnoreHeightInterval(foot, otherFoot, other)) return false;
    surface = physics.PlacementHit(way, thing.collidersListOverDragables);
    return true;
}
