#include "game/core/resting/TakenFrom.h"
#include <algorithm>
#include <vector>
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
struct Place {
    Ref<ZDDraggableObject> thing;
    Ref<Transform> holder;
    Vec2 holderAt, thingAt;
    size_t count;  // of all that it held
    int index, order, layer;
    bool isKinematic;
};
std::vector<Place> places;  // of all that fingers hold

Place* PlaceOf(const ZDDraggableObject& thing) {
    auto place = std::ranges::find(places, &thing, [](const Place& each) { return each.thing.Get(); });
    return place == places.end() || !place->holder || thing.cameByItself ? nullptr : &*place;
}

/// A rocking horse has swung back without its rider, but a doll may have gone on.
bool IsOpen(ZDSocket& socket, ZDDraggableObject& thing) {
    Ref<Collider> area = socket.Collider();
    return area && socket.Owner().IsActiveInHierarchy() && !area->IsLocked() && !socket.IsFull() &&
           RightPlace::HasRoomFor(socket, thing) && !ZDDraggableObject::IsInFinger(socket) &&
           Physics::Distance(*thing.Physics()->DraggableCollider(), *area).distance <= 0;
}

bool IsFree(const Place& place) {
    constexpr float Sway = 0.05f;
    const Transform& holder = *place.holder;
    Ref<ZDPlacementCollider> board = holder.Owner().Get<ZDPlacementCollider>();
    return holder.Owner().IsActiveInHierarchy() && holder.Children().size() < place.count &&
           (!board || board->Collider()->IsEnabled()) &&
           (Vec2(holder.WorldPosition()) - place.holderAt).Length() < Sway;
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
    places.push_back({&thing, holder, Vec2(holder->WorldPosition()), thing.WorldPosition(), holder->Children().size(),
                      thing.Place().Index(), thing.SortingOrder(), thing.SortingLayerID(),
                      thing.Physics()->Kinematic()});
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
    if (!place) return nullptr;
    Ref<ZDSocket> socket = place->holder->Owner().Get<ZDSocket>();
    return (socket ? IsOpen(*socket, thing) : IsFree(*place)) ? place->holder : nullptr;
}

bool TakenFrom::Keep(ZDDraggableObject& thing, Vec2 finger) {
    constexpr float Near = 0.5f;
    const Place* place = PlaceOf(thing);
    if (!place || thing.lockPosition || thing.IsWantedBelow() || place->holder->Owner().Get<ZDSocket>()) return false;
    const SceneObject& holder = place->holder->Owner();
    Ref<ZDPlacementCollider> board = holder.Get<ZDPlacementCollider>();
    const bool hangsAlone = !board && !holder.Below<ZDDraggableObject>();
    const bool isNear = hangsAlone ? (thing.WorldPosition() - place->thingAt).Length() < Near : IsBack(thing, finger);
    if (!isNear || !IsFree(*place)) return false;
    ZDUtilities::SetParentUpright(thing, place->holder);
    thing.Place().SetIndex(place->index);
    thing.SetWorldPosition(place->thingAt);
    thing.UpdateSorting(place->order, place->layer);
    thing.Physics()->SetKinematic(place->isKinematic);
    thing.isOnCollision = true;
    thing.dropSoundVolume = 0;
    if (!board) return true;
    board->UpdateOrdering();
    thing.OnGroundPlaced.Raise(&thing, board->Collider());
    return true;
}
