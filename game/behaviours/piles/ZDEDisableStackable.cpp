#include "game/behaviours/piles/ZDEDisableStackable.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEDisableStackable::Start() { StartRoutine(YConnect()); }

Routine ZDEDisableStackable::YConnect() {
    while (stackable.ObjectID != 0 && !stackable.IsAssigned()) co_await NextFrame();
    while (socket.ObjectID != 0 && !socket.IsAssigned()) co_await NextFrame();
    myStackable = stackable.IsAssigned() ? stackable.GetTarget<ZDEStackable>() : Owner().Get<ZDEStackable>();
    mySocket = socket.IsAssigned() ? socket.GetTarget<ZDSocket>() : Owner().Below<ZDSocket>(Inactive::Include);
    if (!myStackable || !mySocket) co_return;
    mySocket->OnReceivedObject.Add(this, &ZDEDisableStackable::HandleReceivedObject);
    mySocket->OnRemovedObject.Add(this, &ZDEDisableStackable::HandleRemovedObject);
    mySocket->OnDiscardObject.Add(this, &ZDEDisableStackable::HandleRemovedObject);
    mySocket->OnBeforeReceivedObject.Add(this, &ZDEDisableStackable::MySocket_OnBeforeReceivedObject);
}

void ZDEDisableStackable::HandleReceivedObject(Object*, ZDDraggableObject*) {
    if (myStackable && mySocket->Count() > 0) myStackable->canStack = false;
}

void ZDEDisableStackable::HandleRemovedObject(Object*, ZDDraggableObject*) {
    if (myStackable && mySocket->Count() == 0) myStackable->canStack = true;
}

void ZDEDisableStackable::MySocket_OnBeforeReceivedObject(Object*, ZDDraggableObject* draggable) {
    Ref<Body> body = Owner().Get<Body>();
    // The top member is out of the simulation too, but open to food.
    bool isTop = myStackable && myStackable->IsMember() && myStackable->stackParent->GetLastMember() == myStackable;
    if (body && !body->IsSimulated() && !isTop && !mySocket->isRestoring)
        mySocket->RemoveOnBeforeRecieveObject(draggable);
}

void ZDEDisableStackable::Describe(TypeBuilder<ZDEDisableStackable>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDisableStackable");
    type.Base<ZDBehaviour>();
    type.Field("stackable", &ZDEDisableStackable::stackable);
    type.Field("socket", &ZDEDisableStackable::socket);
}
template struct Registered<ZDEDisableStackable>;
