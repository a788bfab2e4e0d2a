#include "game/wizard/bedroom/ZDCWizardEyeMirror.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardEyeMirror::Start() {
    Kit::OnTap(this, &ZDCWizardEyeMirror::Clickable_OnPointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardEyeMirror::Rest);
}

void ZDCWizardEyeMirror::Clickable_OnPointerDown(Object*, Vec2) {
    if (!std::exchange(isLooking, true)) StartRoutine(MakeAnimation());
}

Routine ZDCWizardEyeMirror::MakeAnimation() {
    Kit::PlaySoundAt(*this, sound);
    Kit::Hide(normalMirror);
    co_await Seconds(1);
    Kit::Enable(closedEye);
    co_await Seconds(0.1f);
    Kit::Enable(closedEye, false);
    co_await Seconds(0.1f);
    LookAt(-0.057f, 1.5f, 0);
    LookAt(0.056f, 3, 1.5f);
    LookAt(0, 1.5f, 3);
    co_await Seconds(4);
    Kit::Enable(closedEye);
    co_await Seconds(0.2f);
    Rest();
}

void ZDCWizardEyeMirror::LookAt(float x, float time, float delay) {
    Tweens::Start(eyeBall, {.to = OnlyX(x), .time = time, .delay = delay, .local = true});
}

void ZDCWizardEyeMirror::Rest() {
    Kit::StopShow(*this);
    Kit::Show(normalMirror);
    Kit::Enable(closedEye, false);
    isLooking = false;
}

void ZDCWizardEyeMirror::Describe(TypeBuilder<ZDCWizardEyeMirror>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardEyeMirror");
    type.Base<ZDBehaviour>();
    type.Field("closedEye", &ZDCWizardEyeMirror::closedEye);
    type.Field("normalMirror", &ZDCWizardEyeMirror::normalMirror);
    type.Field("eyeBall", &ZDCWizardEyeMirror::eyeBall);
    type.Field("sound", &ZDCWizardEyeMirror::sound);
}
template struct Registered<ZDCWizardEyeMirror>;
