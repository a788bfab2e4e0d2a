#include "game/toys/music/ZDEDrum.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Voice.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/music/ZDEDrumSticks.h"

namespace {
bool HasDrumAndSticks(const ZDECharacterController* doll) {
    if (!doll) return false;
    const CharacterSocketData& body = doll->socketData;
    return Kit::HeldBy<ZDEDrum>(body.accesory) &&
           (Kit::HeldBy<ZDEDrumSticks>(body.leftHand) || Kit::HeldBy<ZDEDrumSticks>(body.rightHand));
}
}

void ZDEDrum::Start() {
    ac = Kit::Voice().Prepare(*this, loopSound);
    if (ac) {
        ac->SetLoop(true);
        ac->SetVolume(0);
        ac->Play();
    }
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDEDrum::HandleAfterLoad);
    // After a load the wearer's sockets have not yet taken their things back.
    Ref<ZDECharacterController> doll = Owner().Above<ZDECharacterController>();
    Ref<ZDSocket> accessory = doll ? doll->socketData.accesory : nullptr;
    Follow(accessory && accessory->Owner().Below<ZDEDrum>() ? doll.Get() : nullptr);
    SetSounding(isPlaying && HasDrumAndSticks(tempChar));
}

void ZDEDrum::HandleAfterLoad() {
    if (!ac || ac->Source()->IsEnabled()) return;
    ac->Source()->SetEnabled(true);
    ac->SetVolume(0);
    ac->Play();
}

void ZDEDrum::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!socket->socketTag.IsEqual(DefaultSocketTags::CharAccessory) || socket->isRestoring) return;
    Ref<ZDECharacterController> doll = Kit::OwnerOf<ZDECharacterController>(socket);
    if (!HasDrumAndSticks(doll)) return;
    Follow(doll);
    HandleVisible(this);
}

void ZDEDrum::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (socket->Owner().Above<ZDECharacterController>()) StopMusic();
}

void ZDEDrum::OnPointerDown(Object*, Vec2) { StopMusic(); }

void ZDEDrum::OnPointerUp(Object*, Vec2) {
    if (!Owner().Above<ZDECharacterController>()) StopMusic();
}

void ZDEDrum::PlayMusic() {
    Follow(Owner().Above<ZDECharacterController>());
    if (ac) ac->Play();
    SetSounding(!tempChar || !tempChar->IsInMenu());
}

void ZDEDrum::StopMusic() {
    SetSounding(false);
    Follow(nullptr);
}

void ZDEDrum::HandleVisible(Object*) {
    if (HasDrumAndSticks(tempChar) && !tempChar->IsInMenu()) SetSounding(true);
}

void ZDEDrum::HandleInvisible(Object*) { SetSounding(false); }
void ZDEDrum::HandleManualAdd(Object*) { SetSounding(false); }

void ZDEDrum::Follow(ZDECharacterController* drummer) {
    if (tempChar) {
        tempChar->OnBecameVisible.Remove(this, &ZDEDrum::HandleVisible);
        tempChar->OnBecameInvisible.Remove(this, &ZDEDrum::HandleInvisible);
        tempChar->onManualAddToMenu.Remove(this, &ZDEDrum::HandleManualAdd);
    }
    tempChar = drummer;
    if (!drummer) return;
    drummer->OnBecameVisible.Add(this, &ZDEDrum::HandleVisible);
    drummer->OnBecameInvisible.Add(this, &ZDEDrum::HandleInvisible);
    drummer->onManualAddToMenu.Add(this, &ZDEDrum::HandleManualAdd);
}

void ZDEDrum::SetSounding(bool sounding) {
    isPlaying = sounding;
    Ref<ZDEInstantiateParticleSystem> notes = Owner().Below<ZDEInstantiateParticleSystem>(Inactive::Include);
    if (sounding) Kit::PlayEffect(notes);
    else Kit::StopEffect(notes);
    if (!ac) return;
    ac->SetVolume(sounding ? 1 : 0);
    if (sounding && !ac->IsPlaying()) ac->Play();  // the rhythm ended when the drum was shut away somewhere
}

void ZDEDrum::Describe(TypeBuilder<ZDEDrum>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDrum");
    type.Base<ZDInteractive>();
    type.Field("loopSound", &ZDEDrum::loopSound);
    type.Field("ac", &ZDEDrum::ac);
    type.Field("isPlaying", &ZDEDrum::isPlaying);
    type.Field("tempChar", &ZDEDrum::tempChar);
    type.Method("PlayMusic", &ZDEDrum::PlayMusic);
    type.Method("StopMusic", &ZDEDrum::StopMusic);
}
template struct Registered<ZDEDrum>;
