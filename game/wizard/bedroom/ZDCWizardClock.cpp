#include "game/wizard/bedroom/ZDCWizardClock.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Rest.h"
#include "game/kit/Taps.h"

void ZDCWizardClock::Start() {
    Kit::OnTap(this, &ZDCWizardClock::Clickable_OnPointerDown);
    Reset();
}

void ZDCWizardClock::Clickable_OnPointerDown(Object*, Vec2) {
    if (isOn) return StopClock();
    CallLater(&ZDCWizardClock::StopClock, 5);
    Tweens::Start(
        &Owner(),
        {.kind = TweenKind::ShakeRotation, .to = Vec3{0, 0, shakeBy}, .loop = TweenLoop::Loop, .name = "rot1"});
    SetSleepersAwake(true);
    isOn = true;
    ac.Loop(*this, sound);
}

void ZDCWizardClock::StopClock() {
    Kit::StopShow(*this);
    SetSleepersAwake(false);
    isOn = false;
    ac.Stop();
    Reset();
}

void ZDCWizardClock::Reset() { SetWorldRotation(0); }

void ZDCWizardClock::SetSleepersAwake(bool areAwake) {
    for (const RComponent& bed : beds) {
        Ref<ZDSocket> socket = bed.GetTarget<ZDSocket>();
        Ref<ZDECharacterController> sleeper = socket ? socket->Owner().Below<ZDECharacterController>() : nullptr;
        if (!sleeper) continue;
        if (areAwake) {
            // Puts the next blink off until the ring is over: a sleeper's eyes do not open again after one.
            sleeper->OpenCharacterEyes(false);
            sleeper->visualData.OpenEyes();
        } else {
            sleeper->visualData.CloseEyes();
        }
    }
}

void ZDCWizardClock::Describe(TypeBuilder<ZDCWizardClock>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardClock");
    type.Base<ZDBehaviour>();
    type.Field("shakeBy", &ZDCWizardClock::shakeBy);
    type.Field("sound", &ZDCWizardClock::sound);
    type.Field("isOn", &ZDCWizardClock::isOn);
    type.Field("beds", &ZDCWizardClock::beds);
    type.Method("StopClock", &ZDCWizardClock::StopClock);
    type.Method("Reset", &ZDCWizardClock::Reset);
}
template struct Registered<ZDCWizardClock>;
