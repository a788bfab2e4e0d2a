#include "game/wizard/dragons/ZDCWizardEggDragon.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/drinks/ZDEBottle.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

static void SwingLimb(SceneObject* limb, float degrees, float seconds) {
    if (!limb) return;
    Tweens::Stop(limb);
    limb->Place().SetAngles({0, 0, 0});
    Tweens::Start(limb, {.kind = TweenKind::PunchRotation, .to = OnlyZ(degrees), .time = seconds});
}

void ZDCWizardEggDragon::Start() {
    Kit::OnTap(this, &ZDCWizardEggDragon::HandlePointerDown);
    if (mouthSocket) {
        mouthSocket->OnDraggableEnterRegion.Add(this, &ZDCWizardEggDragon::HandleFoodEnterOverMe);
        mouthSocket->OnDraggableLeaveRegion.Add(this, &ZDCWizardEggDragon::HandleFoodExitOverMe);
        mouthSocket->OnDraggableDropOverRegion.Add(this, &ZDCWizardEggDragon::HandleFoodExitOverMe);
    }
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardEggDragon::Rest);
}

void ZDCWizardEggDragon::Rest() {
    Kit::StopShow(*this);
    Place().SetScale({growIndex, growIndex, 1});
    for (const Ref<SceneObject>& limb : {head, leftWing, rightWing, tail})
        if (limb) limb->Place().SetAngles({0, 0, 0});
    DragonAppeared();
}

void ZDCWizardEggDragon::SetInShell(bool inShell) {
    bodyInShell = inShell ? Kit::TapLock(Owner()) : Kit::TapLock();
    mouthInShell = inShell && mouthSocket ? Kit::TapLock(mouthSocket->Owner()) : Kit::TapLock();
}

void ZDCWizardEggDragon::DragonAppeared() {
    CancelCalls();
    StopRoutines();
    EnableBc2d();
    if (!Active()) return;
    StartRoutine(Blink());
    auto wholeSeconds = [](int least, int most) { return static_cast<float>(Chance().Between(least, most)); };
    CallRepeatedly(&ZDCWizardEggDragon::TailAnimation, wholeSeconds(3, 4), wholeSeconds(3, 4));
    CallRepeatedly(&ZDCWizardEggDragon::WingsAnimation, wholeSeconds(5, 6), wholeSeconds(5, 6));
}

Routine ZDCWizardEggDragon::Blink() {
    Kit::Enable(closedEyesSr, false);
    for (;;) {
        Kit::Enable(midEyesSr);
        co_await Seconds(0.1f);
        Kit::Enable(closedEyesSr);
        co_await Seconds(0.3f);
        Kit::Enable(closedEyesSr, false);
        co_await Seconds(0.1f);
        Kit::Enable(midEyesSr, false);
        co_await Seconds(Chance().Between(5.f, 7.f));
    }
}

void ZDCWizardEggDragon::TailAnimation() { WagTail(1); }
void ZDCWizardEggDragon::WingsAnimation() { FlapWings(1); }
void ZDCWizardEggDragon::WagTail(float seconds) { SwingLimb(tail, 20, seconds); }

void ZDCWizardEggDragon::FlapWings(float seconds) {
    SwingLimb(leftWing, 50, seconds);
    SwingLimb(rightWing, -50, seconds);
}

void ZDCWizardEggDragon::HandlePointerDown(Object*, Vec2) {
    busy = Kit::TapLock(Owner());
    CancelCalls();
    CallLater(&ZDCWizardEggDragon::DragonAppeared, 3);
    WagTail(2);
    FlapWings(2);
    SwingLimb(head, 20, 3);
}

void ZDCWizardEggDragon::EnableBc2d() { busy = {}; }

void ZDCWizardEggDragon::HandleFoodEnterOverMe(Object*, ZDDraggableObject* draggable, Vec2) {
    if (auto foodItem = draggable->Owner().Get<ZDEFoodItem>())
        foodItem->OnConsumed.AddOnce(this, &ZDCWizardEggDragon::HandleFoodConsumed);
    else if (auto bottle = draggable->Owner().Get<ZDEBottle>())
        bottle->onConsumed.AddOnce(this, &ZDCWizardEggDragon::HandleBottleConsumed);
}

void ZDCWizardEggDragon::HandleFoodExitOverMe(Object*, ZDDraggableObject* draggable, Vec2) {
    if (auto foodItem = draggable->Owner().Get<ZDEFoodItem>())
        foodItem->OnConsumed.Remove(this, &ZDCWizardEggDragon::HandleFoodConsumed);
    if (auto bottle = draggable->Owner().Get<ZDEBottle>())
        bottle->onConsumed.Remove(this, &ZDCWizardEggDragon::HandleBottleConsumed);
}

void ZDCWizardEggDragon::HandleFoodConsumed(Object*) { Grow(); }
void ZDCWizardEggDragon::HandleBottleConsumed() { Grow(); }

void ZDCWizardEggDragon::Grow() {
    if (growIndex >= 1) return;
    busy = Kit::TapLock(Owner());
    CallLater(&ZDCWizardEggDragon::EnableBc2d, 1);
    growIndex += 0.1f;
    Tweens::Start(&Owner(),
                  {.kind = TweenKind::ScaleTo, .to = Vec3{growIndex, growIndex, 1}, .ease = Ease::OutElastic});
    Kit::RestartEffect(Owner().Below<ZDEInstantiateParticleSystem>());
    isFullyGrown = growIndex >= 1;
    if (isFullyGrown) Joys::Celebrate(WorldPosition());
}

void ZDCWizardEggDragon::ResetDragon() {
    Kit::EachBelow<ZDDraggableObject>(&Owner(), Inactive::Skip, [](ZDDraggableObject& held) { held.BeginDrop(); });
    CancelCalls();
    busy = Kit::TapLock(Owner());
    Tweens::Stop(&Owner(), TweenKind::ScaleTo);
    isFullyGrown = false;
    growIndex = NewbornSize;
    Place().SetScale({growIndex, growIndex, 1});
}

void ZDCWizardEggDragon::Describe(TypeBuilder<ZDCWizardEggDragon>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardEggDragon");
    type.Base<ZDBehaviour>();
    type.Field("head", &ZDCWizardEggDragon::head);
    type.Field("leftWing", &ZDCWizardEggDragon::leftWing);
    type.Field("rightWing", &ZDCWizardEggDragon::rightWing);
    type.Field("tail", &ZDCWizardEggDragon::tail);
    type.Field("midEyesSr", &ZDCWizardEggDragon::midEyesSr);
    type.Field("closedEyesSr", &ZDCWizardEggDragon::closedEyesSr);
    type.Field("mouthSocket", &ZDCWizardEggDragon::mouthSocket);
    type.Field("growIndex", &ZDCWizardEggDragon::growIndex);
    type.Field("isFullyGrown", &ZDCWizardEggDragon::isFullyGrown);
    type.Method("DragonAppeared", &ZDCWizardEggDragon::DragonAppeared);
    type.Method("ResetDragon", &ZDCWizardEggDragon::ResetDragon);
    type.Method("Grow", &ZDCWizardEggDragon::Grow);
    type.Method("EnableBc2d", &ZDCWizardEggDragon::EnableBc2d);
    type.Method("TailAnimation", &ZDCWizardEggDragon::TailAnimation);
    type.Method("WingsAnimation", &ZDCWizardEggDragon::WingsAnimation);
}
template struct Registered<ZDCWizardEggDragon>;
