#include "game/castle/signals/ZDCOnOpenClickObjAnimSendFSMEvent.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"

void ZDCOnOpenClickObjAnimSendFSMEvent::Start() {
    if (Fill(ca)) ca->onEndAnimReached.Add(this, &ZDCOnOpenClickObjAnimSendFSMEvent::HandleEndReached);
}

void ZDCOnOpenClickObjAnimSendFSMEvent::HandleEndReached(Object*) {
    for (const FSMWithEvent& entry : FSMWithEvents)
        if (entry.scFsm) entry.scFsm->SendEvent(entry.eventName);
}

void ZDCOnOpenClickObjAnimSendFSMEvent::CloseDoor() {
    if (ca && ca->index == 1) ca->PlayAnimation(false);
}

void ZDCOnOpenClickObjAnimSendFSMEvent::Describe(TypeBuilder<ZDCOnOpenClickObjAnimSendFSMEvent>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCOnOpenClickObjAnimSendFSMEvent");
    type.Base<ZDBehaviour>();
    type.Field("FSMWithEvents", &ZDCOnOpenClickObjAnimSendFSMEvent::FSMWithEvents);
    type.Method("CloseDoor", &ZDCOnOpenClickObjAnimSendFSMEvent::CloseDoor);
}
template struct Registered<ZDCOnOpenClickObjAnimSendFSMEvent>;

void ZDCOnOpenClickObjAnimSendFSMEvent::FSMWithEvent::Describe(TypeBuilder<FSMWithEvent>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.FSMWithEvent");
    type.Field("scFsm", &FSMWithEvent::scFsm);
    type.Field("eventName", &FSMWithEvent::eventName);
}
template struct Registered<ZDCOnOpenClickObjAnimSendFSMEvent::FSMWithEvent>;
