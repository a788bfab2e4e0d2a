#include "game/wizard/kitchen/ZDCWizardMagicCloud.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/household/cleaning/ZDEBreaker.h"
#include "game/kit/Effects.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardMagicCloud::Wake() {
    ZDBehaviour::Wake();
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardMagicCloud::AfterLoad);
}

void ZDCWizardMagicCloud::Start() {
    AfterLoad();  // no load comes while sharing is off
    restingScale = Place().Scale();
    Kit::OnTap(this, &ZDCWizardMagicCloud::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardMagicCloud::Rest);
}

void ZDCWizardMagicCloud::AfterLoad() {
    for (const RSceneObject& entry : potions) {
        Ref<SceneObject> potion = entry.Target();
        if (auto breaker = potion ? potion->Get<ZDEBreaker>() : nullptr)
            breaker->OnBreak.AddOnce(this, &ZDCWizardMagicCloud::HandlePotionBroke);
    }
}

void ZDCWizardMagicCloud::Rest() {
    Kit::StopShow(*this);
    Place().SetScale(restingScale);
    EnableBc2d();
    EndLighting();
    StopPs();
    MovementEnded();
}

void ZDCWizardMagicCloud::PotionBroke() {
    if (doRain && !Kit::IsEffectPlaying(rainPsPos)) {
        Kit::PlaySoundAt(*this, rainSound);
        Kit::PlayEffect(rainPsPos);
        CallLater(&ZDCWizardMagicCloud::StopPs, 3);
    } else if (!doRain && !lightingIsOn) {
        Kit::PlaySoundAt(*this, lightningSound);
        StartRoutine(Lighting());
    }
    doRain = !doRain;
}

Routine ZDCWizardMagicCloud::Lighting() {
    lightingIsOn = true;
    for (int flash = 0; flash < 6; ++flash) {
        Kit::FlipBook(lightingSr, lightingSprites).Show(flash % 3);
        co_await Seconds(0.25f);
    }
    EndLighting();
}

void ZDCWizardMagicCloud::EndLighting() {
    if (lightingSr) lightingSr->sprite = nullptr;
    lightingIsOn = false;
}

void ZDCWizardMagicCloud::StopPs() { Kit::StopEffect(rainPsPos); }

void ZDCWizardMagicCloud::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, tapSound);
    bouncing = Kit::TapLock(Owner());
    Tweens::Start(&Owner(),
                  {.kind = TweenKind::PunchScale, .to = OnlyY(0.2f), .then = {this, &ZDCWizardMagicCloud::EnableBc2d}});
}

void ZDCWizardMagicCloud::MovementEnded() {
    CallLater(&ZDCWizardMagicCloud::CloudMovement, Chance().Between(3.f, 5.f));
}

// Every leg crosses into the other half.
void ZDCWizardMagicCloud::CloudMovement() {
    float mid = (xLimits.x + xLimits.y) / 2;
    float target = LocalPositionX() >= mid ? Chance().Between(xLimits.x, mid) : Chance().Between(mid, xLimits.y);
    Tweens::Start(&Owner(), {.to = OnlyX(target),
                             .speed = 2,
                             .ease = Ease::InOutSine,
                             .local = true,
                             .then = {this, &ZDCWizardMagicCloud::MovementEnded}});
}

void ZDCWizardMagicCloud::Describe(TypeBuilder<ZDCWizardMagicCloud>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMagicCloud");
    type.Base<ZDBehaviour>();
    type.Field("xLimits", &ZDCWizardMagicCloud::xLimits);
    type.Field("lightingSr", &ZDCWizardMagicCloud::lightingSr);
    type.Field("potions", &ZDCWizardMagicCloud::potions);
    type.Field("lightingSprites", &ZDCWizardMagicCloud::lightingSprites);
    type.Field("doRain", &ZDCWizardMagicCloud::doRain);
    type.Field("rainPsPos", &ZDCWizardMagicCloud::rainPsPos);
    type.Field("tapSound", &ZDCWizardMagicCloud::tapSound);
    type.Field("rainSound", &ZDCWizardMagicCloud::rainSound);
    type.Field("lightningSound", &ZDCWizardMagicCloud::lightningSound);
    type.Method("PotionBroke", &ZDCWizardMagicCloud::PotionBroke);
    type.Method("StopPs", &ZDCWizardMagicCloud::StopPs);
    type.Method("CloudMovement", &ZDCWizardMagicCloud::CloudMovement);
    type.Method("MovementEnded", &ZDCWizardMagicCloud::MovementEnded);
    type.Method("EnableBc2d", &ZDCWizardMagicCloud::EnableBc2d);
}
template struct Registered<ZDCWizardMagicCloud>;
