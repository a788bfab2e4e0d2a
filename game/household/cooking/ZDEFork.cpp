#include "game/household/cooking/ZDEFork.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/cooking/ZDEEgg.h"

void ZDEFork::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (lastSock) return Draggable()->NoteWork();
    if (socket->socketTag != plateSocket.socketTag) return;
    if (Ref<ZDEEgg> served = socket->Owner().Below<ZDEEgg>(); !served || !served->isCooked) return;
    lastSock = socket;
    Draggable()->NoteWork();
    CallLater(&ZDEFork::EatingEgg, 1);
}

void ZDEFork::EatingEgg() {
    Ref<ZDEEgg> served = lastSock ? lastSock->Owner().Below<ZDEEgg>() : nullptr;
    Draggable()->NoteUse();
    if (!served) return;
    if (egg) egg->Owner().SetActive(true);
    served->ChangeState();
}

void ZDEFork::OnOverSocketExit(Object*, ZDSocket*) { EndVisit(); }
void ZDEFork::OnPointerUp(Object*, Vec2) { EndVisit(); }

void ZDEFork::EndVisit() {
    lastSock = nullptr;
    CancelCalls();
}

void ZDEFork::OnOverHoverHold(Object*, ZDHovering* hover) {
    bool isOverMouth = hover->hoverTag == charMouthHover.hoverTag || hover->hoverTag == petMouthHover.hoverTag;
    constexpr float Delay = 0.5f;  // as for all that cutlery brings
    if (!isOverMouth || !egg || !egg->Owner().IsActive() || Draggable()->TimeHoverSocket() <= Delay) return;
    egg->Owner().SetActive(false);
    Draggable()->NoteUse();
    OnBiteEaten.Raise(this);
}

void ZDEFork::Describe(TypeBuilder<ZDEFork>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFork");
    type.Base<ZDInteractive>();
    type.Field("egg", &ZDEFork::egg);
    type.Field("plateSocket", &ZDEFork::plateSocket);
    type.Field("charMouthHover", &ZDEFork::charMouthHover);
    type.Field("petMouthHover", &ZDEFork::petMouthHover);
    type.Event("OnBiteEaten", &ZDEFork::OnBiteEaten);
    type.Method("EatingEgg", &ZDEFork::EatingEgg);
}
template struct Registered<ZDEFork>;
