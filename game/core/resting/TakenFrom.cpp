#include "game/core/resting/TakenFrom.h"
#include <algorithm>
#include <utility>
#include <vector>
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/resting/Sight.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
using Neighbours = std::vector<std::pair<Ref<ZDDraggableObject>, Vec2>>;  // and where each is
struct Place {
    Ref<ZDDraggableObject> thing;
    Ref<Transform> holder;
    Vec2 holderAt;
    Vec3 thingAt;  // in it
    Box area;      // of the thing
    Neighbours neighbours;
    int index, order, layer;
    bool isKinematic, wasOpen;
};
std::vector<Place> places;  // of all that fingers hold

Place* PlaceOf(const ZDDraggableObject& thing) {
    auto place = std::ranges::find(places, &thing, [](const Place& each) { return each.thing.Get(); });
    return place == places.end() || !place->holder || thing.cameByItself ? nullptr : &*place;
}

/// All that stands or lies there.
Neighbours NeighboursAt(const Box& area) {
    Neighbours found;
    for (ZDDraggableObject* each : Sight(area.Min(), area.Max()).Things())
        if (!each->IsWithSomebody()) found.emplace_back(each, each->WorldPosition());
    return found;
}

bool HasGoneOn(const Place& place) {
    constexpr float Sway = 0.05f;
    return (Vec2(place.holder->WorldPosition()) - place.holderAt).Length() > Sway;
}

bool TakesBack(const Place& place, ZDDraggableObject& thing) {
    const Transform& holder = *place.holder;
    Ref<ZDSocket> socket = holder.Owner().Get<ZDSocket>();
    Ref<Collider> area = holder.Owner().Get<Collider>();
    if (!holder.Owner().IsActiveInHierarchy() || ZDDraggableObject::IsInFinger(holder)) return false;
    auto wasThere = [&](const auto& each) {
        return each.first == &thing || std::ranges::count(place.neighbours, each);
    };
    if (!socket)
        return (!area || area->IsEnabled()) && !HasGoneOn(place) &&
               std::ranges::all_of(NeighboursAt(place.area), wasThere);
    // What gives a prize or a key takes nothing. A rocking horse has swung back without its rider, but a doll may have
    // gone on.
    return area && (place.wasOpen || area->IsEnabled()) && !area->IsLocked() && !socket->IsFull() &&
           RightPlace::HasRoomFor(*socket, thing) &&
           Physics::Distance(*thing.Physics()->DraggableCollider(), *area).distance <= 0;
}
}

void TakenFrom::Note(ZDDraggableObject& thing) {
    std::erase_if(places,
                  [&](const Place& each) { return !each.thing || !each.thing->isMoving || each.thing == &thing; });
    Ref<ZDSocket> socket = thing.HoldingSocket();
    Transform* holder = socket ? &socket->Place() : thing.Place().Parent();
    const bool isAtRest = !thing.IsFalling() && !thing.Physics()->Floats() && !thing.IsParked();
    // What sticks to a face sticks there anew.
    if (!holder || (!socket && (!isAtRest || RightPlace::IsOfDollOrPet(*holder)))) return;
    const Box area = thing.Physics()->DraggableCollider()->Bounds();
    Ref<Collider> entrance = holder->Owner().Get<Collider>();
    places.push_back({&thing, holder, Vec2(holder->WorldPosition()), thing.Place().Position(), area, NeighboursAt(area),
                      thing.Place().Index(), thing.SortingOrder(), thing.SortingLayerID(), thing.Physics()->Kinematic(),
                      entrance && entrance->IsEnabled()});
}

bool TakenFrom::IsFingerBack(const ZDDraggableObject& thing, Vec2 finger) {
    constexpr float AsGoodAsThere = 0.2f;
    return (finger - thing.pointerDownPosition).Length() < AsGoodAsThere;
}
bool TakenFrom::IsBack(const ZDDraggableObject& thing, Vec2 finger) {
    return !thing.cameByItself && IsFingerBack(thing, finger);
}

Ref<Transform> TakenFrom::HolderAt(ZDDraggableObject& thing, Vec2 finger) {
    const Place* place = IsBack(thing, finger) ? PlaceOf(thing) : nullptr;
    return place && TakesBack(*place, thing) ? place->holder : nullptr;
}

bool TakenFrom::HangsNear(ZDDraggableObject& thing) {
    constexpr float Near = 0.5f;
    const Place* place = PlaceOf(thing);
    if (!place) return false;
    const SceneObject& holder = place->holder->Owner();
    const Vec2 missed = thing.WorldPosition() - Vec2(place->holder->ToWorld(place->thingAt));
    return !holder.Get<ZDSocket>() && !holder.Get<ZDPlacementCollider>() && !holder.Below<ZDDraggableObject>() &&
           missed.Length() < Near && TakesBack(*place, thing);
}

bool TakenFrom::PutBack(ZDDraggableObject& thing) {
    const Place* place = PlaceOf(thing);
    if (!place) return false;
    Ref<ZDPlacementCollider> board = place->holder->Owner().Get<ZDPlacementCollider>();
    ZDUtilities::SetParentUpright(thing, place->holder);
    thing.Place().SetIndex(place->index);
    thing.Place().SetPosition(place->thingAt);
    for (Place& other : places) other.neighbours.emplace_back(&thing, thing.WorldPosition());  // it belongs there
    thing.UpdateSorting(place->order, place->layer);
    thing.Physics()->SetKinematic(place->isKinematic);
    thing.isOnCollision = true;
    thing.dropSoundVolume = 0;
    if (!board) board = RollingAside::SurfaceBelow(thing);
    if (!board) return true;
    board->UpdateOrdering();
    thing.OnGroundPlaced.Raise(&thing, board->Collider());
    return true;
}
