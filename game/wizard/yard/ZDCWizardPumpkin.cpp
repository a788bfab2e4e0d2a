#include "game/wizard/yard/ZDCWizardPumpkin.h"
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"

static const AnimatorName<ZDCWizardPumpkin> FirstFace("one"), SecondFace("two");

void ZDCWizardPumpkin::Start() {
    Fill(anim);
    Kit::OnTap(this, &ZDCWizardPumpkin::HandlePointerDown);
}

void ZDCWizardPumpkin::HandlePointerDown(Object*, Vec2) {
    if (!isAnimating) StartRoutine(Animate());
}

Routine ZDCWizardPumpkin::Animate() {
    isAnimating = true;
    Kit::PlayState(anim, FirstFace);
    co_await Seconds(3);
    Kit::PlayState(anim, SecondFace);
    co_await Seconds(3);
    isAnimating = false;
}

void ZDCWizardPumpkin::Describe(TypeBuilder<ZDCWizardPumpkin>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardPumpkin");
    type.Base<ZDBehaviour>();
    type.Field("spriteRenderer", &ZDCWizardPumpkin::spriteRenderer);
}
template struct Registered<ZDCWizardPumpkin>;
