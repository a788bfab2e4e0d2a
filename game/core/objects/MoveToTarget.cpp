#include "game/core/objects/MoveToTarget.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void MoveToTarget::Update() {
    Vec3 way = TargetPosition - WorldPosition3();
    if (Vec2(way).Length() < 0.0015f) {
        ReachedTarget.Raise();
        return;
    }
    float step = MoveSpeed * Clock::FrameTime;
    Place().SetWorldPosition(step >= way.Length() ? TargetPosition : WorldPosition3() + way.Normalized() * step);
}

void MoveToTarget::Describe(TypeBuilder<MoveToTarget>& type) {
    type.Name("Game", "Zandrel.Core.MoveToTarget");
    type.Base<ZDBehaviour>();
    type.Field("TargetPosition", &MoveToTarget::TargetPosition);
    type.Field("MoveSpeed", &MoveToTarget::MoveSpeed);
    type.Event("ReachedTarget", &MoveToTarget::ReachedTarget);
}
template struct Registered<MoveToTarget>;
