#include "game/toys/media/ZDEGrandparentsCassettePlayerSprites.h"
#include <utility>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static Ref<Animator> LidAnimator(ZDEGrandparentsCassettePlayerSprites& player) { return player.door; }
static Ref<Animator> SpeakerAnimator(ZDEGrandparentsCassettePlayerSprites& player) { return player.speaker; }
static const AnimatorName<ZDEGrandparentsCassettePlayerSprites> LidOpens("Open", LidAnimator),
    LidCloses("Close", LidAnimator), SpeakerPlays("Play", SpeakerAnimator), SpeakerRests("Default", SpeakerAnimator);

void ZDEGrandparentsCassettePlayerSprites::OpenDoor() {
    Kit::PlayState(door, LidOpens);
    if (!std::exchange(isSoundPlaying, true)) Kit::PlaySoundAt(*this, openSound);
}

void ZDEGrandparentsCassettePlayerSprites::CloseDoor() {
    Kit::PlayState(door, LidCloses);
    isSoundPlaying = false;
    Kit::PlaySoundAt(*this, closeSound);
}

void ZDEGrandparentsCassettePlayerSprites::PlaySpeaker() {
    ShowPlaying();
    Kit::PlaySoundAt(*this, playSound);
}

void ZDEGrandparentsCassettePlayerSprites::ShowPlaying() {
    Kit::PlayState(speaker, SpeakerPlays);
    Kit::PlayEffect(part1);
    Kit::PlayEffect(part2);
}

void ZDEGrandparentsCassettePlayerSprites::StopSpeaker() {
    Kit::StopEffect(part1);
    Kit::StopEffect(part2);
    Kit::PlayState(speaker, SpeakerRests);
}

void ZDEGrandparentsCassettePlayerSprites::Describe(TypeBuilder<ZDEGrandparentsCassettePlayerSprites>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGrandparentsCassettePlayerSprites");
    type.Base<Component>();
    type.Field("door", &ZDEGrandparentsCassettePlayerSprites::door);
    type.Field("speaker", &ZDEGrandparentsCassettePlayerSprites::speaker);
    type.Field("part1", &ZDEGrandparentsCassettePlayerSprites::part1);
    type.Field("part2", &ZDEGrandparentsCassettePlayerSprites::part2);
    type.Field("openSound", &ZDEGrandparentsCassettePlayerSprites::openSound);
    type.Field("closeSound", &ZDEGrandparentsCassettePlayerSprites::closeSound);
    type.Field("playSound", &ZDEGrandparentsCassettePlayerSprites::playSound);
    type.Field("isSoundPlaying", &ZDEGrandparentsCassettePlayerSprites::isSoundPlaying);
    type.Method("OpenDoor", &ZDEGrandparentsCassettePlayerSprites::OpenDoor);
    type.Method("CloseDoor", &ZDEGrandparentsCassettePlayerSprites::CloseDoor);
    type.Method("PlaySpeaker", &ZDEGrandparentsCassettePlayerSprites::PlaySpeaker);
    type.Method("StopSpeaker", &ZDEGrandparentsCassettePlayerSprites::StopSpeaker);
}
template struct Registered<ZDEGrandparentsCassettePlayerSprites>;
