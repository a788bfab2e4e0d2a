#include "game/wizard/garden/ZDCWizardFrog.h"
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

static const AnimatorName<ZDCWizardFrog> JumpToLeft("toLeft"), JumpToRight("frogToRightJump");

void ZDCWizardFrog::Start() { Kit::OnTap(this, &ZDCWizardFrog::Clickable_OnPointerDown); }

void ZDCWizardFrog::Clickable_OnPointerDown(Object*, Vec2) {
    onLeft = !onLeft;
    if (auto picture = Owner().Get<SpriteRenderer>()) picture->flipX = onLeft;
    Kit::PlayState(Owner().Get<Animator>(), onLeft ? JumpToLeft : JumpToRight);
    Kit::PlaySound(sound);
}

void ZDCWizardFrog::Describe(TypeBuilder<ZDCWizardFrog>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardFrog");
    type.Base<ZDBehaviour>();
    type.Field("sound", &ZDCWizardFrog::sound);
}
template struct Registered<ZDCWizardFrog>;
