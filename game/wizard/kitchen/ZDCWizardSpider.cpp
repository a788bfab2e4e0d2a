#include "game/wizard/kitchen/ZDCWizardSpider.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/Lists.h"
#include "game/kit/Rest.h"
#include "game/kit/Taps.h"

void ZDCWizardSpider::Start() {
    Kit::OnTap(this, &ZDCWizardSpider::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardSpider::Rest);
}

void ZDCWizardSpider::Rest() {
    Kit::StopShow(*this);
    ac.Stop();
    Place().SetPosition(Goal());
    isMoving = false;
    ShowLegs(0);
}

void ZDCWizardSpider::ShowLegs(int number) {
    index = number;
    if (leftLeg) leftLeg->sprite = Kit::At(states, index);
    if (rightLeg) rightLeg->sprite = Kit::At(states, index);
}

void ZDCWizardSpider::HandlePointerDown(Object*, Vec2) {
    if (isMoving) return;
    isMoving = true;
    isDown = !isDown;
    ac.Loop(*this, sound);
    Tweens::Start(&Owner(), {.to = Goal(), .time = 3, .ease = Ease::Linear, .local = true});
    StartRoutine(ReactivateClickable());
    StartRoutine(FlapLegs());
}

Routine ZDCWizardSpider::ReactivateClickable() {
    co_await Seconds(3);
    Rest();
}

Routine ZDCWizardSpider::FlapLegs() {
    for (;; ShowLegs(Kit::Wrapped(index + 1, Kit::Count(states)))) co_await Seconds(0.1f);
}

void ZDCWizardSpider::Describe(TypeBuilder<ZDCWizardSpider>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSpider");
    type.Base<ZDBehaviour>();
    type.Field("isDown", &ZDCWizardSpider::isDown);
    type.Field("leftLeg", &ZDCWizardSpider::leftLeg);
    type.Field("rightLeg", &ZDCWizardSpider::rightLeg);
    type.Field("states", &ZDCWizardSpider::states);
    type.Field("sound", &ZDCWizardSpider::sound);
}
template struct Registered<ZDCWizardSpider>;
