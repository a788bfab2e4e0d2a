#include "game/wizard/garden/ZDCWizardMusicPlayer.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/media/RoomTuneDucker.h"
#include "game/wizard/dragons/ZDCWizardGardenDragon.h"
#include "game/wizard/garden/ZDCWizardDancingFlowers.h"

static const ContentName<ZDCWizardMusicPlayer> MusicRoom("GardenRoom", GameName::Room);

static void MakeFlowerDance(const RComponent& entry) {
    if (auto flower = entry.GetTarget<ZDCWizardDancingFlowers>()) flower->Dance();
}

void ZDCWizardMusicPlayer::Start() {
    FillFromCildren(handleSR);
    FillFromCildren(particle);
    Kit::OnTap(this, &ZDCWizardMusicPlayer::Clickable_OnPointerDown);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardMusicPlayer::ZDCameraManager_Instance_onRoomChanged);
    Play(isOn = false);  // it is silent after a load, and the first tap is to be heard
}

void ZDCWizardMusicPlayer::Clickable_OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    Play(isOn);
    if (auto dragon = rdragon.GetTarget<ZDCWizardGardenDragon>()) dragon->ChangeState(!isOn);
    for (const RComponent& flower : flowers) MakeFlowerDance(flower);
}

void ZDCWizardMusicPlayer::Play(bool plays) {
    StopRoutines();
    Kit::Enable(Owner().Get<RoomTuneDucker>(), plays);
    plays ? ac.Loop(*this, sound) : ac.Stop();
    plays ? Kit::PlayEffect(particle) : Kit::StopEffect(particle);
    if (!plays) return;
    StartRoutine(RandomDance());
    StartRoutine(AnimateHandle());
}

Routine ZDCWizardMusicPlayer::RandomDance() {
    for (;;) {
        co_await Seconds(Chance().Between(1.f, 2.f));
        MakeFlowerDance(Kit::At(flowers, Chance().Below(0, std::min(4, Kit::Count(flowers)))));
    }
}

Routine ZDCWizardMusicPlayer::AnimateHandle() {
    while (handleSR && !handles.empty()) {
        for (int i = 0; i < Kit::Count(handles); ++i) {
            co_await Seconds(0.1f);
            handleSR->sprite = Kit::At(handles, i);
        }
    }
}

void ZDCWizardMusicPlayer::ZDCameraManager_Instance_onRoomChanged(RoomInformations* room) {
    if (room && room->RoomName == MusicRoom) Play(isOn);
    else if (LastRoom && LastRoom->Value() == MusicRoom) StopRoutines();
}

void ZDCWizardMusicPlayer::Describe(TypeBuilder<ZDCWizardMusicPlayer>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMusicPlayer");
    type.Base<ZDBehaviour>();
    type.Field("isOn", &ZDCWizardMusicPlayer::isOn);
    type.Field("rdragon", &ZDCWizardMusicPlayer::rdragon);
    type.Field("flowers", &ZDCWizardMusicPlayer::flowers);
    type.Field("handles", &ZDCWizardMusicPlayer::handles);
    type.Field("sound", &ZDCWizardMusicPlayer::sound);
    type.Field("LastRoom", &ZDCWizardMusicPlayer::LastRoom);
}
template struct Registered<ZDCWizardMusicPlayer>;
