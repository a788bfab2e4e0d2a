#include "game/wizard/grotto/ZDCWizardRemoveShampoo.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCWizardRemoveShampoo::Start() {
    if (auto socket = Owner().Get<ZDSocket>())
        socket->OnReceivedObject.Add(this, &ZDCWizardRemoveShampoo::Socket_OnReceivedObject);
}

void ZDCWizardRemoveShampoo::Socket_OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDECharacterController> doll = draggable->Owner().Get<ZDECharacterController>();
    if (doll && doll->hasShampooPS()) doll->removeShampooPS();
}

void ZDCWizardRemoveShampoo::Describe(TypeBuilder<ZDCWizardRemoveShampoo>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardRemoveShampoo");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCWizardRemoveShampoo>;
