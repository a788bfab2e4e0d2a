#include "game/wizard/garden/ZDCWizardMagicTreeBird.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardMagicTreeBird::Start() {
    if (!tree || !bird || tree->Place().Children().empty() || !(birdSr = bird->Get<SpriteRenderer>()))
        return Kit::ReportSetUp("The magic tree needs a tree with a child, and a bird with a picture", this);
    FillFromCildren(psPosLight);
    birdAtRest = Kit::Pose::Of(&bird->Place());
    crownAtRest = Kit::Pose::Of(tree->Place().Children().front());
    Kit::OnTap(this, &ZDCWizardMagicTreeBird::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardMagicTreeBird::Rest);
}

void ZDCWizardMagicTreeBird::Rest() {
    Kit::StopShow(*this);
    busy = {};
    Kit::Show(tree);
    tree->Place().SetScale({1, 1, 1});
    crownAtRest.Put(tree->Place().Children().front());
    Kit::Hide(bird);
    birdAtRest.Put(&bird->Place());
    birdSr->sprite = Kit::At(birdSprites, 0);
    ShakeLater();
}

void ZDCWizardMagicTreeBird::ShakeLater() { CallLater(&ZDCWizardMagicTreeBird::TreeShake, Chance().Between(3.f, 5.f)); }

void ZDCWizardMagicTreeBird::TreeShake() {
    Kit::PlaySoundAt(*this, shakeSound);
    Kit::RestartEffect(psPosLeaves);
    busy = Kit::TapLock(Owner());
    CallLater(&ZDCWizardMagicTreeBird::EnableBc2d, 0.5f);
    SceneObject* crown = &tree->Place().Children().front()->Owner();
    Tweens::Start(crown, {.kind = TweenKind::PunchScale, .to = Vec3{0.05f, 0.05f, 0}, .time = 2});
    Tweens::Start(crown, {.kind = TweenKind::PunchRotation, .to = Vec3{0, 0, 5}, .time = 2});
    ShakeLater();
}

void ZDCWizardMagicTreeBird::EnableBc2d() { busy = {}; }

void ZDCWizardMagicTreeBird::HandlePointerDown(Object*, Vec2) {
    CancelCalls();
    Kit::PlaySoundAt(*this, transformSound);
    busy = Kit::TapLock(Owner());
    ShrinkAway(tree, &ZDCWizardMagicTreeBird::CallTransformToBird);
}

void ZDCWizardMagicTreeBird::ShrinkAway(SceneObject* shape, void (ZDCWizardMagicTreeBird::*then)()) {
    Tweens::Start(
        shape,
        {.kind = TweenKind::ScaleTo, .to = Vec3{0, 0, 1}, .time = 0.75f, .ease = Ease::InBack, .then = {this, then}});
}

Routine ZDCWizardMagicTreeBird::YTransform(Ref<SceneObject> from, Ref<SceneObject> into,
                                           void (ZDCWizardMagicTreeBird::*then)()) {
    Kit::RestartEffect(psPosLight);
    co_await Seconds(0.5f);
    Kit::Hide(from);
    Kit::Show(into);
    into->Place().SetScale({0, 0, 1});
    Tweens::Start(into, {.kind = TweenKind::ScaleTo, .to = Vec3{1, 1, 1}, .ease = Ease::OutBack, .then = {this, then}});
}

void ZDCWizardMagicTreeBird::CallTransformToBird() {
    StartRoutine(YTransform(tree, bird, &ZDCWizardMagicTreeBird::BirdMovement));
}
void ZDCWizardMagicTreeBird::CallTransformToTree() { StartRoutine(TransformToTree()); }

Routine ZDCWizardMagicTreeBird::TransformToTree() {
    co_await YTransform(bird, tree, &ZDCWizardMagicTreeBird::EnableBc2d);
    ShakeLater();
}

void ZDCWizardMagicTreeBird::BirdMovement() {
    startedTime = Clock::Now();
    CallStateChange();
    Tweens::Start(bird, {.kind = TweenKind::MoveTo,
                         .to = OnlyY(0.7f),
                         .ease = Ease::Linear,
                         .loop = TweenLoop::PingPong,
                         .local = true,
                         .then = {this, &ZDCWizardMagicTreeBird::CallStateChange}});
}

// At the end of every bob. Strokes go up and down by turns, and only one down can be the last.
void ZDCWizardMagicTreeBird::CallStateChange() {
    bool isAtRest = birdSr->sprite == Kit::At(birdSprites, 0);
    if (!isAtRest || Clock::Now() - startedTime <= 5) {
        StartRoutine(BirdStateChange(isAtRest));
        return;
    }
    StopRoutines();
    Tweens::Stop(bird);
    ShrinkAway(bird, &ZDCWizardMagicTreeBird::CallTransformToTree);
}

Routine ZDCWizardMagicTreeBird::BirdStateChange(bool goUp) {
    Kit::FlipBook frames(birdSr, birdSprites);
    for (int step = 1; step <= 3; ++step) {
        co_await Seconds(0.2f);
        frames.Show(goUp ? step : 3 - step);
    }
}

void ZDCWizardMagicTreeBird::Describe(TypeBuilder<ZDCWizardMagicTreeBird>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMagicTreeBird");
    type.Base<ZDBehaviour>();
    type.Field("tree", &ZDCWizardMagicTreeBird::tree);
    type.Field("bird", &ZDCWizardMagicTreeBird::bird);
    type.Field("clickCount", &ZDCWizardMagicTreeBird::clickCount);
    type.Field("birdSprites", &ZDCWizardMagicTreeBird::birdSprites);
    type.Field("psPosLeaves", &ZDCWizardMagicTreeBird::psPosLeaves);
    type.Field("transformSound", &ZDCWizardMagicTreeBird::transformSound);
    type.Field("shakeSound", &ZDCWizardMagicTreeBird::shakeSound);
    type.Method("TreeShake", &ZDCWizardMagicTreeBird::TreeShake);
    type.Method("EnableBc2d", &ZDCWizardMagicTreeBird::EnableBc2d);
    type.Method("CallTransformToBird", &ZDCWizardMagicTreeBird::CallTransformToBird);
    type.Method("BirdMovement", &ZDCWizardMagicTreeBird::BirdMovement);
    type.Method("CallStateChange", &ZDCWizardMagicTreeBird::CallStateChange);
    type.Method("CallTransformToTree", &ZDCWizardMagicTreeBird::CallTransformToTree);
}
template struct Registered<ZDCWizardMagicTreeBird>;
