#include "game/behaviours/motion/ZDEInverseKinematic.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

static void TurnSegment(Transform* segment, float radians) {
    if (!segment) return;
    Vec3 angles = segment->Angles();
    segment->SetAngles({angles.x, angles.y, radians * 180 / std::numbers::pi_v<float>});
}

void ZDEInverseKinematic::Start() { UpdateBones(); }

void ZDEInverseKinematic::UpdateBones() {
    if (RtargetPos.IsAssigned()) targetPos = &RtargetPos.Target()->Place();
}

Ref<Transform> ZDEInverseKinematic::TargetPos() {
    if (!targetPos) UpdateBones();
    if (!targetPos) Log::Info(Owner().name + " target pos is not assigned.", this);
    return targetPos;
}

Ref<Transform> ZDEInverseKinematic::Firstchild() {
    if (!firstChild && !Place().Children().empty()) firstChild = Place().Children().front();
    if (!firstChild) Log::Error(Owner().name + " has no children", this);
    return firstChild;
}

void ZDEInverseKinematic::MoveBones() {
    Ref<Transform> target = TargetPos();
    if (!target) return;
    Vec3 way = target->WorldPosition() - Place().WorldPosition();
    float x = way.x, y = way.y;
    float cosine = (x * x + y * y - d1 * d1 - d2 * d2) / (2 * d1 * d2);
    if (!std::isfinite(cosine)) return;  // a segment has no length

    outOfRange = std::abs(cosine) > 1;
    theta2 = std::acos(std::clamp(cosine, -1.f, 1.f)) * (invert ? -1.f : 1.f);
    float along = d1 + d2 * std::cos(theta2), across = d2 * std::sin(theta2);
    theta1 = x == 0 && y == 0 ? 0 : std::atan2(y * along - x * across, x * along + y * across);
    if (!toggleIK) return;
    TurnSegment(&Place(), theta1);
    TurnSegment(Firstchild(), theta2);
}

void ZDEInverseKinematic::Describe(TypeBuilder<ZDEInverseKinematic>& type) {
    using Self = ZDEInverseKinematic;
    type.Name("Game", "Zandrel.Extensions.ZDEInverseKinematic");
    type.Base<Component>();
    type.Field("RtargetPos", &Self::RtargetPos);
    type.Field("invert", &Self::invert);
    type.Field("toggleIK", &Self::toggleIK);
    type.Field("d1", &Self::d1);
    type.Field("d2", &Self::d2);
    type.Field("outOfRange", &Self::outOfRange);
    type.Field("theta1", &Self::theta1);
    type.Field("theta2", &Self::theta2);
    type.Method("UpdateBones", &Self::UpdateBones);
    type.Method("MoveBones", &Self::MoveBones);
}
template struct Registered<ZDEInverseKinematic>;
