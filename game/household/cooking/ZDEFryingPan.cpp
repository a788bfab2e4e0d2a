#include "game/household/cooking/ZDEFryingPan.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/cooking/ZDEEgg.h"

void ZDEFryingPan::OnPointerDown(Object*, Vec2) { ChangeLook(hangedState, notHangedState); }

void ZDEFryingPan::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->socketTag == hangedSocket.socketTag) ChangeLook(notHangedState, hangedState);
    else ChangeLook(hangedState, notHangedState);
}

void ZDEFryingPan::ChangeLook(Transform* from, Transform* to) {
    if (!from || !to || !from->Owner().IsActive()) return;
    std::vector<Ref<BoxCollider>> own, patterns;
    Owner().AllOn(own);
    to->Owner().AllOn(patterns);
    for (size_t i = 0; i < std::min(own.size(), patterns.size()); ++i) {
        own[i]->SetSize(patterns[i]->Size());
        own[i]->SetOffset(patterns[i]->Offset());
    }
    from->Owner().SetActive(false);
    to->Owner().SetActive(true);
}

void ZDEFryingPan::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (tempSock) return Draggable()->NoteWork();
    if (socket->socketTag != plateSocket.socketTag) return;
    if (Ref<ZDEEgg> egg = Owner().Below<ZDEEgg>(); !egg || !egg->isCooked) return;
    tempSock = socket;
    Draggable()->NoteWork();
    CallLater(&ZDEFryingPan::DiscardingEgg, 1);
}

void ZDEFryingPan::DiscardingEgg() {
    Ref<ZDEEgg> egg = Owner().Below<ZDEEgg>();
    if (egg && tempSock) tempSock->Receive(egg->Draggable(), &plateSocket);
    Draggable()->NoteUse();
}

void ZDEFryingPan::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (Ref<ZDEEgg> egg = Owner().Below<ZDEEgg>(); egg && socket->socketTag == stoveSocket.socketTag)
        egg->StopAllCooking();
    CancelSlide();
}

// A socket that the pan only notices reports no exit when the finger is lifted over it.
void ZDEFryingPan::OnPointerUp(Object*, Vec2) { CancelSlide(); }

void ZDEFryingPan::CancelSlide() {
    tempSock = nullptr;
    CancelCalls(&ZDEFryingPan::DiscardingEgg);
}

void ZDEFryingPan::Describe(TypeBuilder<ZDEFryingPan>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFryingPan");
    type.Base<ZDInteractive>();
    type.Field("hangedState", &ZDEFryingPan::hangedState);
    type.Field("notHangedState", &ZDEFryingPan::notHangedState);
    type.Field("hangedSocket", &ZDEFryingPan::hangedSocket);
    type.Field("stoveSocket", &ZDEFryingPan::stoveSocket);
    type.Field("plateSocket", &ZDEFryingPan::plateSocket);
    type.Method("DiscardingEgg", &ZDEFryingPan::DiscardingEgg);
}
template struct Registered<ZDEFryingPan>;
