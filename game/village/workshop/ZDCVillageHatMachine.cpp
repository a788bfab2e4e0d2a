#include "game/village/workshop/ZDCVillageHatMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static const ContentName<ZDCVillageHatMachine> HatThread("threadDecor");

void ZDCVillageHatMachine::Start() {
    if (!hatSocket || !thredSocket) return;
    hatSocket->OnReceivedObject.Add(this, &ZDCVillageHatMachine::HandleReceived);
    thredSocket->OnReceivedObject.Add(this, &ZDCVillageHatMachine::HandleReceived);
}

void ZDCVillageHatMachine::HandleReceived(Object* sender, ZDDraggableObject*) {
    if (hatSocket->Count() != 1 || thredSocket->Count() != 1) return;
    if (As<ZDSocket>(sender)->isRestoring) Decorate();  // the game may have ended while it sewed
    else StartRoutine(wait());
}

Routine ZDCVillageHatMachine::wait() {
    Kit::TapLock hatLock(hatSocket->FirstChild()->Owner()), spoolLock(thredSocket->FirstChild()->Owner());
    Kit::RestartEffect(ps);
    ac.Play(*this, clip);
    co_await Seconds(1.5f);
    ac.Stop();
    Decorate();
}

void ZDCVillageHatMachine::Decorate() {
    Ref<ZDDraggableObject> hat = hatSocket->FirstChild();
    Ref<ZDEDataHolder> spool = Kit::HeldBy<ZDEDataHolder>(thredSocket);
    if (!hat || !spool || !Kit::Has(sprites, spool->ints)) return;
    Kit::EachBelow<SpriteRenderer>(&hat->Owner(), Inactive::Include, [&](SpriteRenderer& part) {
        if (part.Owner().name == HatThread) part.sprite = Kit::At(sprites, spool->ints);
    });
}

void ZDCVillageHatMachine::Describe(TypeBuilder<ZDCVillageHatMachine>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVillageHatMachine");
    type.Base<Component>();
    type.Field("sprites", &ZDCVillageHatMachine::sprites);
    type.Field("hatSocket", &ZDCVillageHatMachine::hatSocket);
    type.Field("thredSocket", &ZDCVillageHatMachine::thredSocket);
    type.Field("ps", &ZDCVillageHatMachine::ps);
    type.Field("clip", &ZDCVillageHatMachine::clip);
}
template struct Registered<ZDCVillageHatMachine>;
