#include "game/wizard/dragons/ZDCWizardGardenDragon.h"
#include <algorithm>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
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
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static const ContentName<ZDCWizardGardenDragon> GardenOfDragon("GardenRoom", GameName::Room);
static const AnimatorName<ZDCWizardGardenDragon> DragonWaits("Default"), DragonFlies("gardenDragon"),
    DragonRests("dragonIdle");

void ZDCWizardGardenDragon::Start() {
    Fill(spriteRenderer);
    Fill(anim);
    Kit::OnTap(this, &ZDCWizardGardenDragon::Clickable_OnPointerDown);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardGardenDragon::HandleRoomChanged);
    ChangeState(true);
}

void ZDCWizardGardenDragon::ChangeState(bool toAwake) {
    Calm();
    isAwake = toAwake;
    ShowAwakeFigure(false);
    Snore(!toAwake);
    StartRoutine(toAwake ? YWakeUp() : YShowFrames(wakeSprites, false, 0.035f));
}

void ZDCWizardGardenDragon::Calm() {
    StopRoutines();
    isPoked = false;
    BreatheFire(false);
    Snore(false);
    Kit::StopEffect(particleForPoke1);
    Kit::StopEffect(particleForPoke2);
    Kit::PlayState(anim, DragonWaits);
}

void ZDCWizardGardenDragon::Snore(bool snores) {
    snores ? Kit::PlayEffect(zzzParticle) : Kit::StopEffect(zzzParticle);
    snores ? acSnoringSound.Loop(*this, snoringSound) : acSnoringSound.Stop();
}

void ZDCWizardGardenDragon::BreatheFire(bool breathes) {
    if (headSR) headSR->sprite = breathes ? angryHead : nonAngryHead;
    breathes ? Kit::PlayEffect(fireParticle) : Kit::StopEffect(fireParticle);
    breathes ? acFireBreathing.Loop(*this, fireBreathingSound) : acFireBreathing.Stop();
}

void ZDCWizardGardenDragon::ShowAwakeFigure(bool shown) {
    Kit::Enable(spriteRenderer, !shown);
    Kit::Show(wakedUpState, shown);
}

Routine ZDCWizardGardenDragon::YShowFrames(std::vector<Ref<Sprite>> frames, bool forward, float secondsEach) {
    if (!forward) std::ranges::reverse(frames);
    for (const Ref<Sprite>& frame : frames) {
        co_await Seconds(secondsEach);
        if (spriteRenderer) spriteRenderer->sprite = frame;
    }
}

Routine ZDCWizardGardenDragon::YWakeUp() {
    co_await YShowFrames(wakeSprites, true, 0.035f);
    ShowAwakeFigure(true);
    Kit::PlayState(anim, DragonFlies);
}

void ZDCWizardGardenDragon::Clickable_OnPointerDown(Object*, Vec2) {
    if (!isPoked) StartRoutine(isAwake ? MakeAngry() : PokeDragon());
}

Routine ZDCWizardGardenDragon::MakeAngry() {
    BreatheFire(true);
    Kit::PlayState(anim, DragonRests);
    co_await Seconds(4);
    BreatheFire(false);
    Kit::PlayState(anim, DragonFlies);
}

Routine ZDCWizardGardenDragon::PokeDragon() {
    isPoked = true;
    co_await YShowFrames(pokeSprites, true, 0.07f);
    Kit::PlayEffect(particleForPoke1);
    Kit::PlayEffect(particleForPoke2);
    Snore(false);
    Kit::PlaySound(coughSound);
    co_await Seconds(2);
    co_await YShowFrames(pokeSprites, false, 0.07f);
    Kit::StopEffect(particleForPoke1);
    Kit::StopEffect(particleForPoke2);
    Snore(true);
    isPoked = false;
}

void ZDCWizardGardenDragon::HandleRoomChanged(RoomInformations* room) {
    if (room && room->RoomName == GardenOfDragon) {
        if (isAwake) return ChangeState(true);
        // Leaving has ended its snoring, and may have caught it in the middle of a cough.
        Calm();
        if (spriteRenderer) spriteRenderer->sprite = Kit::At(wakeSprites, 0);
        Snore(true);
    } else if (LastRoom && LastRoom->Value() == GardenOfDragon) {
        Calm();
    }
}

void ZDCWizardGardenDragon::Describe(TypeBuilder<ZDCWizardGardenDragon>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardGardenDragon");
    type.Base<ZDBehaviour>();
    type.Field("coughSound", &ZDCWizardGardenDragon::coughSound);
    type.Field("fireBreathingSound", &ZDCWizardGardenDragon::fireBreathingSound);
    type.Field("snoringSound", &ZDCWizardGardenDragon::snoringSound);
    type.Field("isAwake", &ZDCWizardGardenDragon::isAwake);
    type.Field("wakedUpState", &ZDCWizardGardenDragon::wakedUpState);
    type.Field("wakeSprites", &ZDCWizardGardenDragon::wakeSprites);
    type.Field("pokeSprites", &ZDCWizardGardenDragon::pokeSprites);
    type.Field("particleForPoke1", &ZDCWizardGardenDragon::particleForPoke1);
    type.Field("particleForPoke2", &ZDCWizardGardenDragon::particleForPoke2);
    type.Field("headSR", &ZDCWizardGardenDragon::headSR);
    type.Field("nonAngryHead", &ZDCWizardGardenDragon::nonAngryHead);
    type.Field("angryHead", &ZDCWizardGardenDragon::angryHead);
    type.Field("fireParticle", &ZDCWizardGardenDragon::fireParticle);
    type.Field("zzzParticle", &ZDCWizardGardenDragon::zzzParticle);
    type.Field("LastRoom", &ZDCWizardGardenDragon::LastRoom);
    type.Method("ChangeState", &ZDCWizardGardenDragon::ChangeState);
}
template struct Registered<ZDCWizardGardenDragon>;
