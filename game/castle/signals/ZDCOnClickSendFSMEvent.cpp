#include "game/castle/signals/ZDCOnClickSendFSMEvent.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"

void ZDCOnClickSendFSMEvent::OnPointerDown(Object*, Vec2) { Kit::SendToMachine(FSMRsceneObject.Target(), eventName); }

void ZDCOnClickSendFSMEvent::Describe(TypeBuilder<ZDCOnClickSendFSMEvent>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCOnClickSendFSMEvent");
    type.Base<ZDInteractive>();
    type.Field("FSMRsceneObject", &ZDCOnClickSendFSMEvent::FSMRsceneObject);
    type.Field("eventName", &ZDCOnClickSendFSMEvent::eventName);
}
template struct Registered<ZDCOnClickSendFSMEvent>;
