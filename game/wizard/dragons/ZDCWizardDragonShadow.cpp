#include "game/wizard/dragons/ZDCWizardDragonShadow.h"
#include <cmath>
#include <numbers>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"

void ZDCWizardDragonShadow::Start() {
    if (leftPoint && rightPoint && middlePoint && dragonShadow) DragonLeftMovement();
}

void ZDCWizardDragonShadow::DragonLeftMovement() {
    dragonShadow->Place().SetScale({1, 1, 1});
    Fly(*leftPoint, *rightPoint, &ZDCWizardDragonShadow::DragonRightMovement);
}

void ZDCWizardDragonShadow::DragonRightMovement() {
    dragonShadow->Place().SetScale({-1, 1, 1});
    Fly(*rightPoint, *middlePoint, &ZDCWizardDragonShadow::CallMiddleJumping);
}

void ZDCWizardDragonShadow::CallMiddleJumping() { StartRoutine(MiddleJumping()); }

Routine ZDCWizardDragonShadow::MiddleJumping() {
    Tweens::Start(dragonShadow,
                  {.kind = TweenKind::MoveBy, .to = OnlyY(0.2f), .ease = Ease::InOutSine, .loop = TweenLoop::PingPong});
    co_await Seconds(4);
    Tweens::Stop(dragonShadow);
    Fly(*middlePoint, *leftPoint, &ZDCWizardDragonShadow::DragonLeftMovement);
}

// One gentle wave, which ends a step short of its goal.
void ZDCWizardDragonShadow::Fly(const Transform& from, const Transform& to, void (ZDCWizardDragonShadow::*then)()) {
    constexpr int Steps = 15;
    Vec3 start = from.WorldPosition(), way = to.WorldPosition() - start;
    std::vector<Vec3> path;
    for (int i = 0; i < Steps; ++i) {
        float t = static_cast<float>(i) / Steps, wave = 0.2f * std::sin(t * 2 * std::numbers::pi_v<float>);
        path.push_back(start + way * t + Vec3{wave, wave, 0});
    }
    Tweens::Start(dragonShadow,
                  {.kind = TweenKind::MoveTo, .to = path, .speed = 1, .ease = Ease::Linear, .then = {this, then}});
}

void ZDCWizardDragonShadow::Describe(TypeBuilder<ZDCWizardDragonShadow>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDragonShadow");
    type.Base<ZDBehaviour>();
    type.Field("leftPoint", &ZDCWizardDragonShadow::leftPoint);
    type.Field("rightPoint", &ZDCWizardDragonShadow::rightPoint);
    type.Field("middlePoint", &ZDCWizardDragonShadow::middlePoint);
    type.Field("dragonShadow", &ZDCWizardDragonShadow::dragonShadow);
    type.Method("DragonLeftMovement", &ZDCWizardDragonShadow::DragonLeftMovement);
    type.Method("DragonRightMovement", &ZDCWizardDragonShadow::DragonRightMovement);
    type.Method("CallMiddleJumping", &ZDCWizardDragonShadow::CallMiddleJumping);
}
template struct Registered<ZDCWizardDragonShadow>;
