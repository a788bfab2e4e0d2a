#include "game/wizard/kitchen/ZDCWizardKitchenCurtain.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardKitchenCurtain::Start() {
    Kit::OnTap(this, &ZDCWizardKitchenCurtain::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardKitchenCurtain::Rest);
}

void ZDCWizardKitchenCurtain::Rest() {
    Kit::StopShow(*this);
    Place().SetScale({Width(), 1, 1});
    AnimationEnded();
}

void ZDCWizardKitchenCurtain::TakeUpState(int state) {
    isOpen = state != 0;
    Rest();
}

void ZDCWizardKitchenCurtain::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, sound);
    isOpen = !isOpen;
    moving = Kit::TapLock(Owner());
    Tweens::Start(&Owner(), {.kind = TweenKind::ScaleTo,
                             .to = OnlyX(Width()),
                             .time = 0.75f,
                             .ease = Ease::InOutSine,
                             .then = {this, &ZDCWizardKitchenCurtain::AnimationEnded}});
}

void ZDCWizardKitchenCurtain::Describe(TypeBuilder<ZDCWizardKitchenCurtain>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardKitchenCurtain");
    type.Base<ZDBehaviour>();
    type.Field("isOpen", &ZDCWizardKitchenCurtain::isOpen);
    type.Field("sound", &ZDCWizardKitchenCurtain::sound);
    type.Method("AnimationEnded", &ZDCWizardKitchenCurtain::AnimationEnded);
}
template struct Registered<ZDCWizardKitchenCurtain>;
