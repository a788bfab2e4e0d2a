#include "game/runtime/backkey/BackButtonInvokeEvent.h"
#include "engine/core/TypeBuilder.h"
#include "game/runtime/backkey/BackButtonHandler.h"

void BackButtonInvokeEvent::OnEnabled() { BackButtonHandler::Handler()->AddHandler(this, Priority); }
void BackButtonInvokeEvent::OnDisabled() { BackButtonHandler::Handler()->RemoveHandler(this); }
void BackButtonInvokeEvent::HandleBackButton() { OnBack.Raise(); }
void BackButtonInvokeEvent::Describe(TypeBuilder<BackButtonInvokeEvent>& type) {
    type.Name("Game", "BackButtonInvokeEvent");
    type.Base<Component, IHandleBackButton>();
    type.Event("OnBack", &BackButtonInvokeEvent::OnBack);
    type.Field("Priority", &BackButtonInvokeEvent::Priority);
}
template struct Registered<BackButtonInvokeEvent>;
