#include "game/castle/study/ZDCCastleTapePlayer.h"
#include "engine/animation/AnimationName.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"

static const ContentName<ZDCCastleTapePlayer> CupboardDances("OnTrigger", NameOf::MachineEvent),
    CupboardRests("OnReset", NameOf::MachineEvent);

constexpr float TapeLightSeconds = 0.3f;

void ZDCCastleTapePlayer::Start() {
    Kit::OnTap(this, &ZDCCastleTapePlayer::HandlePointerDown);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCCastleTapePlayer::HandleAfterLoad);
}

void ZDCCastleTapePlayer::HandlePointerDown(Object*, Vec2) {
    isPlaying = !isPlaying;
    if (isPlaying) return Play();
    StopRoutines();
    TellCupboard(CupboardRests);
    Kit::Enable(lightIndicator, false);
    ac.Stop();
}

void ZDCCastleTapePlayer::HandleAfterLoad() {
    if (isPlaying) Play();
}

void ZDCCastleTapePlayer::Play() {
    StopRoutines();  // every return from a pause is a load, and the light blinks already then
    StartRoutine(BlinkLightIndicator());
    PlaySound();
    TellCupboard(CupboardDances);
}

void ZDCCastleTapePlayer::PlaySound() { ac.Loop(*this, loopSound); }

void ZDCCastleTapePlayer::TellCupboard(const std::string& event) {
    if (cupboard) Kit::SendToMachine(&cupboard->Owner(), event);
}

Routine ZDCCastleTapePlayer::BlinkLightIndicator() {
    for (bool lit = true;; lit = !lit) {
        co_await Seconds(TapeLightSeconds);
        Kit::Enable(lightIndicator, lit);
    }
}

void ZDCCastleTapePlayer::Describe(TypeBuilder<ZDCCastleTapePlayer>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleTapePlayer");
    type.Base<ZDBehaviour>();
    type.Field("lightIndicator", &ZDCCastleTapePlayer::lightIndicator);
    type.Field("cupboard", &ZDCCastleTapePlayer::cupboard);
    type.Field("loopSound", &ZDCCastleTapePlayer::loopSound);
    type.Field("isPlaying", &ZDCCastleTapePlayer::isPlaying);
}
template struct Registered<ZDCCastleTapePlayer>;
