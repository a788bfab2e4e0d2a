#include "game/wizard/parlour/ZDCWizardJewelHeart.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardJewelHeart::Start() {
    FillFromCildren(particle);
    restingAngles = Place().Angles();
    restingScale = Place().Scale();
    Kit::OnTap(this, &ZDCWizardJewelHeart::Clickable_OnPointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardJewelHeart::Rest);
}

void ZDCWizardJewelHeart::Rest() {
    Kit::StopShow(*this);
    Place().SetAngles(restingAngles);
    Place().SetScale(restingScale);
}

void ZDCWizardJewelHeart::Clickable_OnPointerDown(Object*, Vec2) {
    Rest();  // a shake ends where it began, so it must not begin in the middle of another
    Kit::PlaySound(sound);
    Kit::RestartEffect(particle);
    Tweens::Start(&Owner(), {.kind = TweenKind::ShakeRotation, .to = Vec3{0, 0, shakeBy}, .time = 0.5f});
    Tweens::Start(&Owner(), {.kind = TweenKind::ShakeScale, .to = Vec3{scaleBy, scaleBy, 0}, .time = 0.5f});
}

void ZDCWizardJewelHeart::Describe(TypeBuilder<ZDCWizardJewelHeart>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardJewelHeart");
    type.Base<ZDBehaviour>();
    type.Field("sound", &ZDCWizardJewelHeart::sound);
    type.Field("shakeBy", &ZDCWizardJewelHeart::shakeBy);
    type.Field("scaleBy", &ZDCWizardJewelHeart::scaleBy);
}
template struct Registered<ZDCWizardJewelHeart>;
