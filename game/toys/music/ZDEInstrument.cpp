#include "game/toys/music/ZDEInstrument.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/Voice.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/media/RoomTuneDucker.h"

void ZDEInstrument::Wake() {
    ZDInteractive::Wake();
    ac = Kit::Voice().Prepare(*this, loopSound);
    if (ac) {
        ac->SetLoop(true);
        ac->SetVolume(volume);
    }
    Kit::Enable(Owner().Get<RoomTuneDucker>(), false);
    FillFromCildren(psInst);
}

// The doll was hidden for a while, and all sounds have ended meanwhile.
void ZDEInstrument::OnEnabled() {
    if (character && isPlaying) PlayEffects();
}

void ZDEInstrument::Start() {
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEInstrument::BeforeSave);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDEInstrument::AfterSave);
    if (character || mannequin) return;  // it was received before its first frame
    Ref<ZDSocket> socket = Place().Parent() ? Place().Parent()->Owner().Get<ZDSocket>() : nullptr;
    if (Kit::IsHand(socket) || (socket && socket->socketTag.IsEqual(DefaultSocketTags::CharAccessory)))
        TakeHolder(socket);
    HandleInvisible(this);
}

void ZDEInstrument::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    TakeHolder(socket);
    if (character && !socket->isRestoring) PlayEffects();
}

void ZDEInstrument::TakeHolder(ZDSocket* socket) {
    character = Kit::OwnerOf<ZDECharacterController>(socket);
    mannequin = Kit::OwnerOf<ZDECharacterMannequin>(socket);
    if (character) {
        character->OnBecameVisible.AddOnce(this, &ZDEInstrument::HandleVisible);
        character->OnBecameInvisible.AddOnce(this, &ZDEInstrument::HandleInvisible);
        character->onManualAddToMenu.AddOnce(this, &ZDEInstrument::HandleManualAdd);
    }
    HandleHands(false);
}

void ZDEInstrument::OnRemovedFromSocket(Object*, ZDSocket*) {
    HandleHands(true);
    if (character) {
        character->OnBecameVisible.Remove(this, &ZDEInstrument::HandleVisible);
        character->OnBecameInvisible.Remove(this, &ZDEInstrument::HandleInvisible);
        character->onManualAddToMenu.Remove(this, &ZDEInstrument::HandleManualAdd);
        StopEffects();
    }
    character = nullptr;
    mannequin = nullptr;
}

// ---- hands

void ZDEInstrument::HandleHands(bool enable) {
    busyHands.clear();
    if (enable || (!character && !mannequin)) return;

    for (const Ref<ZDSocket>& hand : HandsNeededBy(character ? character->socketData : mannequin->socketData)) {
        busyHands.push_back(hand->KeepFree());
        hand->DiscardThings(Draggable());
    }
}

std::vector<Ref<ZDSocket>> ZDEInstrument::HandsNeededBy(const CharacterSocketData& body) const {
    using enum DisableHands;
    std::vector<Ref<ZDSocket>> hands;
    if (disableHands == Left || disableHands == Both) {
        if (!body.leftHand) return hands;
        hands.push_back(body.leftHand);
    }
    if ((disableHands == Right || disableHands == Both) && body.rightHand) hands.push_back(body.rightHand);
    return hands;
}

// ---- tune and notes

void ZDEInstrument::HandleVisible(Object*) { PlayEffects(); }

void ZDEInstrument::HandleInvisible(Object*) {
    pause();
    Kit::StopEffect(psInst);
    isPlaying = false;
}

void ZDEInstrument::HandleManualAdd(Object* sender) { HandleInvisible(sender); }

void ZDEInstrument::PlayEffects() {
    if (character && character->IsInMenu()) return;
    play();
    Kit::PlayEffect(psInst);
    isPlaying = true;
}

void ZDEInstrument::StopEffects() {
    stop();
    Kit::StopEffect(psInst);
    isPlaying = false;
}

void ZDEInstrument::play() {
    if (!ac || ac->IsPlaying()) return;
    Kit::Enable(Owner().Get<RoomTuneDucker>());
    if (ac->Source()->Position() != 0) ac->Source()->Resume();
    else ac->Play();
}

void ZDEInstrument::pause() {
    Kit::Enable(Owner().Get<RoomTuneDucker>(), false);
    if (ac && ac->IsPlaying()) ac->Source()->Pause();
}

void ZDEInstrument::stop() {
    Kit::Enable(Owner().Get<RoomTuneDucker>(), false);
    if (ac) ac->Source()->Stop();
}

// A save takes every doll off the shelf for a moment, and all their instruments would strike up.
void ZDEInstrument::BeforeSave() {
    if (ac) ac->SetVolume(0);
}

void ZDEInstrument::AfterSave() {
    if (ac) ac->SetVolume(1);
}

void ZDEInstrument::Describe(TypeBuilder<ZDEInstrument>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEInstrument");
    type.Base<ZDInteractive>();
    type.Requires<RoomTuneDucker>();
    type.Field("loopSound", &ZDEInstrument::loopSound);
    type.Field("isPlaying", &ZDEInstrument::isPlaying);
    type.Field("disableHands", &ZDEInstrument::disableHands);
    type.Field("volume", &ZDEInstrument::volume);
    type.Method("HandleHands", &ZDEInstrument::HandleHands);
    type.Method("PlayEffects", &ZDEInstrument::PlayEffects);
    type.Method("StopEffects", &ZDEInstrument::StopEffects);
    type.Method("play", &ZDEInstrument::play);
    type.Method("pause", &ZDEInstrument::pause);
    type.Method("stop", &ZDEInstrument::stop);
}
template struct Registered<ZDEInstrument>;

void Describe(TypeBuilder<ZDEInstrument::DisableHands>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEInstrument+DisableHands");
    using enum ZDEInstrument::DisableHands;
    type.Choice("None", None);
    type.Choice("Left", Left);
    type.Choice("Right", Right);
    type.Choice("Both", Both);
}
template struct Registered<ZDEInstrument::DisableHands>;
