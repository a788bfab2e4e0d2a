#include "game/behaviours/layouts/ZDEOrderedSocketPositions.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

static Ref<ZDDraggableObject> ThingInSlot(const Transform* slot) {
    return slot ? slot->Owner().Below<ZDDraggableObject>() : nullptr;
}

void ZDEOrderedSocketPositions::Start() {
    if (!Fill(socket)) return;
    socket->OnReceivedObject.Add(this, &ZDEOrderedSocketPositions::HandleReceivedObject);
    socket->OnRemovedObject.Add(this, &ZDEOrderedSocketPositions::Socket_OnRemovedObject);
    socket->OnDiscardObject.Add(this, &ZDEOrderedSocketPositions::Socket_OnRemovedObject);

    // The socket, which starts later, only knows its own children: hand it what a save or a designer left in the slots.
    int index = 0;
    for (const Ref<Transform>& slot : positions)
        if (Ref<ZDDraggableObject> thing = ThingInSlot(slot); thing && !thing->HaveASocketParent()) {
            thing->Place().SetParent(&Place());
            thing->Place().SetIndex(index++);
        }
}

void ZDEOrderedSocketPositions::HandleReceivedObject(Object*, ZDDraggableObject* draggable) {
    if (draggable->HaveASocketParent()) FindPlace(draggable);  // else another listener has taken it out again
}

void ZDEOrderedSocketPositions::Socket_OnRemovedObject(Object*, ZDDraggableObject*) { OrderObjects(); }

void ZDEOrderedSocketPositions::FindPlace(ZDDraggableObject* draggable) {
    for (const Ref<Transform>& slot : positions)
        if (PlaceObject(draggable, slot)) return;
}

bool ZDEOrderedSocketPositions::PlaceObject(ZDDraggableObject* draggable, Transform* slot) {
    if (!draggable || !slot || !slot->Children().empty()) return false;
    draggable->Place().SetParent(slot);
    draggable->SetLocalPosition({});
    draggable->Place().SetAngles({});
    draggable->SetScale({1, 1});
    return true;
}

void ZDEOrderedSocketPositions::OrderObjects() {
    for (size_t i = 0; i + 1 < positions.size(); ++i) PlaceObject(ThingInSlot(positions[i + 1]), positions[i]);
}

void ZDEOrderedSocketPositions::Describe(TypeBuilder<ZDEOrderedSocketPositions>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEOrderedSocketPositions");
    type.Base<ZDBehaviour>();
    type.Field("positions", &ZDEOrderedSocketPositions::positions);
}
template struct Registered<ZDEOrderedSocketPositions>;
