#include "game/menus/flying/UISatellite.h"
#include <algorithm>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void UISatellite::Init(std::vector<Vec3> path, float animationTime) {
    const Transform& parent = *Place().Parent();
    for (Vec3& point : path) point = parent.ToLocal({point.x, point.y, parent.WorldPosition().z});
    _path = std::move(path);
    _animationTime = animationTime;
    Tweens::Start(&Owner(), {.kind = TweenKind::Value,
                             .time = animationTime,
                             .ease = Ease::Linear,
                             .meanwhile = {this, &UISatellite::UpdatePositionOnPath},
                             .then = {this, &UISatellite::OnDestroyDiamond}});
}

void UISatellite::Start() {
    Rotate();
    StartRoutine(Scale(_animationTime));
}

// A Catmull-Rom curve, with equal time for each segment. Beyond each end lies its mirrored neighbour.
void UISatellite::UpdatePositionOnPath(float targetPercentage) {
    int segments = static_cast<int>(_path.size()) - 1;
    if (segments < 1) return;
    float way = std::clamp(targetPercentage, 0.f, 1.f) * static_cast<float>(segments);
    int k = std::min(static_cast<int>(way), segments - 1);
    float u = way - static_cast<float>(k);
    Vec3 b = _path[k], c = _path[k + 1];
    Vec3 a = k > 0 ? _path[k - 1] : b * 2 - c;
    Vec3 d = k + 1 < segments ? _path[k + 2] : c * 2 - b;
    Vec3 cubic = b * 3 - a - c * 3 + d, square = a * 2 - b * 5 + c * 4 - d;
    Place().SetPosition((((cubic * u + square) * u + c - a) * u + b * 2) * 0.5f);
}

void UISatellite::OnDestroyDiamond() { Destroy(&Owner()); }

Routine UISatellite::Scale(float animationTime) {
    co_await Seconds(animationTime / 2);
    if (diamond)
        Tweens::Start(diamond, {.kind = TweenKind::ScaleTo, .to = Vec3{0.75f, 0.75f, 1}, .time = animationTime});
}

void UISatellite::Rotate() {
    if (!star) return;
    Tweens::Start(star, {.kind = TweenKind::RotateBy,
                         .to = OnlyZ(240.f / 360),
                         .ease = Ease::Linear,
                         .then = {this, &UISatellite::Rotate}});
}

void UISatellite::Describe(TypeBuilder<UISatellite>& type) {
    type.Name("Game", "UISatellite");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("star", &UISatellite::star);
    type.Field("diamond", &UISatellite::diamond);
    type.Field("animationNone", &UISatellite::animationNone);
    type.Method("UpdatePositionOnPath", &UISatellite::UpdatePositionOnPath);
    type.Method("OnDestroyDiamond", &UISatellite::OnDestroyDiamond);
    type.Method("Scale", &UISatellite::Scale);
    type.Method("Rotate", &UISatellite::Rotate);
}
template struct Registered<UISatellite>;
