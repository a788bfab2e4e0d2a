#include "game/wizard/workshop/ZDCWizardWeaver.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

void ZDCWizardWeaver::Start() {
    FillFromCildren(itemsSocket);
    if (!onLever) return;
    Kit::Enable(onLever->Owner().Get<SpriteRenderer>(), false);
    Kit::Enable(onLever->Owner().Get<BoxCollider>(), false);
}

void ZDCWizardWeaver::Describe(TypeBuilder<ZDCWizardWeaver>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardWeaver");
    type.Base<ZDBehaviour>();
    type.Field("itemsSocket", &ZDCWizardWeaver::itemsSocket);
    type.Field("offLever", &ZDCWizardWeaver::offLever);
    type.Field("onLever", &ZDCWizardWeaver::onLever);
}
template struct Registered<ZDCWizardWeaver>;
