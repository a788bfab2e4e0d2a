#include "game/behaviours/piles/ZDEStack.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

static void OpenSocketsOf(ZDDraggableObject& thing, bool open) {
    Kit::EachBelow<ZDSocket>(&thing.Owner(), Inactive::Skip, [&](ZDSocket& each) { each.SetCollider(open); });
}

void ZDEStack::Wake() {
    if (!Fill(socket)) return;
    if (Ref<Collider> area = socket->Collider()) ymin = area->Bounds().Min().y;
    socket->OnReceivedObject.Add(this, &ZDEStack::HandleOnRecieve);
    socket->OnRemovedObject.Add(this, &ZDEStack::HandleOnRemove);
}

void ZDEStack::HandleOnRecieve(Object*, ZDDraggableObject* draggable) {
    if (!draggable) return;
    OpenSocketsOf(*draggable, false);
    LayOut();
    if (socket->Count() >= socketSize) socket->SetCollider(false);
    UpdateInput();
    CallLater(&ZDEStack::UpdateInput, 1);
}

void ZDEStack::HandleOnRemove(Object*, ZDDraggableObject* draggable) {
    LayOut();  // code may take one from further down
    UpdateInput();
    if (socket->Count() < socketSize) socket->SetCollider(true);
    if (!draggable) return;
    OpenSocketsOf(*draggable, true);
    if (!draggable->isMoving) draggable->Physics()->SetSimulated(true);
}

// By the places in the list, not by the count: another thing may have come while one moved into place.
void ZDEStack::LayOut() {
    for (int i = 0; i < socket->Count(); ++i)
        if (Ref<ZDDraggableObject> held = socket->GetDraggableAtIndex(i)) {
            held->SetLocalPositionY(yPos * static_cast<float>(i));
            held->SetSortingOrder(socket->SortingOrder() + 1 + i);
        }
}

void ZDEStack::UpdateInput() {
    if (!socket) return;
    socket->RemoveNulls();
    for (const Ref<ZDDraggableObject>& held : socket->DraggablesList())
        held->Physics()->SetSimulated(held == socket->DraggablesList().back());
}

void ZDEStack::Describe(TypeBuilder<ZDEStack>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEStack");
    type.Base<ZDBehaviour>();
    type.Field("yPos", &ZDEStack::yPos);
    type.Field("socketSize", &ZDEStack::socketSize);
    type.Field("ymin", &ZDEStack::ymin);
    type.Method("UpdateInput", &ZDEStack::UpdateInput);
}
template struct Registered<ZDEStack>;
