#include "game/wizard/parlour/ZDCWizardDiscardObjectsFromHand.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCWizardDiscardObjectsFromHand::Start() {
    if (!Fill(socket)) return Kit::ReportSetUp("Only a socket can empty a doll's hands", this);
    socket->OnReceivedObject.Add(this, &ZDCWizardDiscardObjectsFromHand::Socket_OnReceivedObject);
    socket->OnRemovedObject.Add(this, &ZDCWizardDiscardObjectsFromHand::Socket_OnRemovedObject);
}

void ZDCWizardDiscardObjectsFromHand::Socket_OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    auto doll = draggable->Owner().Get<ZDECharacterController>();
    if (doll && !socket->isRestoring) doll->EmptyHands();
    StartRoutine(Fart());
}

Routine ZDCWizardDiscardObjectsFromHand::Fart() {
    for (;;) {
        co_await Seconds(static_cast<float>(Chance().Between(2, 4)));
        Kit::PlaySoundAt(*this, fartSound);
    }
}

void ZDCWizardDiscardObjectsFromHand::Describe(TypeBuilder<ZDCWizardDiscardObjectsFromHand>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDiscardObjectsFromHand");
    type.Base<ZDBehaviour>();
    type.Field("fartSound", &ZDCWizardDiscardObjectsFromHand::fartSound);
}
template struct Registered<ZDCWizardDiscardObjectsFromHand>;
