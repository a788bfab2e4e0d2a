#include "game/core/sharing/Luggage.h"
#include <cmath>
#include "engine/core/Log.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/SaveFlags.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"

namespace {
void CollectFirst(const Transform& parent, std::vector<Ref<ZDDraggableObject>>& found) {
    for (Transform* child : parent.Children()) {
        if (!IsSaved(child->Owner())) continue;  // the second glove of a pair is only its likeness
        if (Ref<ZDDraggableObject> draggable = child->Owner().Get<ZDDraggableObject>()) found.push_back(draggable);
        else CollectFirst(*child, found);
    }
}

bool LeavesWith(const Transform& part, const SceneObject& carrier) {
    for (const Transform* place = &part; place; place = place->Parent()) {
        Ref<ZDShareItem> item = place->Owner().Get<ZDShareItem>();
        if (place == &carrier.Place() || (item && item->ImDone())) return true;
    }
    return false;
}

void Drop(ZDDraggableObject& thing, const ZDDraggableObject& carrier) {
    Ref<ZDRoom> here = ZDRoom::At(carrier.WorldPositionX()), room = here ? here : carrier.Owner().Above<ZDRoom>();
    Luggage::TakeOutOfSocket(thing);
    if (!room) return Luggage::SendHome(thing, carrier.Owner());
    ZDUtilities::FreeTransform(thing);
    thing.Physics()->PutInPlay();  // on the shelf it was not
    if (!here) thing.SetWorldPosition({(room->RoomTag.leftLimit + room->RoomTag.rightLimit) / 2, 1});
    thing.BeginDrop();
}
}

std::vector<Ref<ZDDraggableObject>> Luggage::Of(const SceneObject& carrier) {
    std::vector<Ref<ZDDraggableObject>> found;
    CollectFirst(carrier.Place(), found);
    return found;
}

// Clothes name no socket in which they started. But they started on her body.
bool Luggage::IsOwn(const ZDDraggableObject& thing, const ZDDraggableObject& carrier) {
    constexpr Vec2 Body{0.3f, 2.6f};
    Ref<ZDIdentifier> start;
    if (ZDIdentifier::TrySlowFind(thing.startSocket, start)) return ZDUtilities::IsChildOf(*start, carrier);
    return thing.startSocket == ZDDraggableObject::StartsOutside &&
           std::abs(thing.startXPos - carrier.startXPos) < Body.x &&
           std::abs(thing.startYPos - carrier.startYPos) < Body.y;
}

void Luggage::Leave(ZDDraggableObject& carrier) {
    for (const Ref<ZDDraggableObject>& thing : Of(carrier.Owner())) {
        if (!thing) continue;
        if (IsOwn(*thing, carrier)) Leave(*thing);
        else if (thing->HaveASocketParent()) Drop(*thing, carrier);
        else thing->DestroyMe();  // cream on her face
    }
}

void Luggage::Withdraw(ZDDraggableObject& thing) {
    constexpr float AtHome = 0.02f;
    Leave(thing);
    const Vec2 way = Vec2{thing.startXPos, thing.startYPos} - thing.WorldPosition();
    if (thing.DoNotHaveASocketParent() && way.Length() < AtHome) return;
    Ref<ZDShareItem> item = thing.Owner().Get<ZDShareItem>();
    if (!item || item->IsFromThisGame()) SendHome(thing, thing.Owner());
    else thing.DestroyMe();  // and its own game has it again
}

// A prop that fails at letting go must not fail the load, which would reset all games.
void Luggage::TakeOutOfSocket(ZDDraggableObject& thing) {
    if (Ref<ZDSocket> holder = thing.HoldingSocket()) Log::Try([&] { holder->Remove(&thing); }, &thing);
}

void Luggage::SendHome(ZDDraggableObject& thing, const SceneObject& carrier) {
    Ref<ZDIdentifier> start;
    bool toSocket = ZDIdentifier::TrySlowFind(thing.startSocket, start) && !LeavesWith(start->Place(), carrier);
    TakeOutOfSocket(thing);
    ZDUtilities::FreeTransform(thing);
    Log::Try([&] { thing.ResetToInitialPosition(toSocket); }, &thing);
}
