#include "engine/animation/RunningTween.h"
#include <cmath>
#include <numbers>
#include "engine/animation/TweenAnimation.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

namespace {

float ShorterWay(float degrees) {
    float way = std::fmod(degrees, 360.0f);
    if (way < 0) way += 360;
    return way > 180 ? way - 360 : way;
}

float Punch(const Tween& tween, float u) {
    const float swing = std::exp2(-10 * u) * std::sin(2 * std::numbers::pi_v<float> * tween.waves * u);
    return swing < 0 ? swing * tween.elasticity : swing;
}

/// A generator of its own: what trembles must not change what the game draws by lot.
Vec3 Tremble() {
    static Random random(1);
    return {random.Between(-1.0f, 1.0f), random.Between(-1.0f, 1.0f), random.Between(-1.0f, 1.0f)};
}

Vec3 Times(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }

}

RunningTween::RunningTween(SceneObject* object, const Tween& tween, TweenAnimation* animation, int entry)
    : object(object), tween(tween), animation(animation), entry(entry) {}

RunningTween::Family RunningTween::FamilyOf(TweenKind kind) {
    switch (kind) {
    case TweenKind::MoveTo:
    case TweenKind::MoveBy: return Family::Place;
    case TweenKind::RotateTo:
    case TweenKind::RotateBy:
    case TweenKind::PunchRotation:
    case TweenKind::ShakeRotation: return Family::Rotation;
    case TweenKind::ScaleTo:
    case TweenKind::ScaleFrom:
    case TweenKind::PunchScale:
    case TweenKind::ShakeScale: return Family::Scale;
    case TweenKind::AnchorTo: return Family::Anchor;
    case TweenKind::FadeTo: return Family::Alpha;
    case TweenKind::Value: break;
    }
    return Family::Number;
}

bool RunningTween::Returns() const {
    switch (tween.kind) {
    case TweenKind::PunchRotation:
    case TweenKind::ShakeRotation:
    case TweenKind::ScaleFrom:
    case TweenKind::PunchScale:
    case TweenKind::ShakeScale: return true;
    default: return false;
    }
}

/// What only adds to a turn counts about the object's own axes unless told otherwise.
bool RunningTween::UsesLocal() const {
    const bool adds = FamilyOf(tween.kind) == Family::Rotation && tween.kind != TweenKind::RotateTo;
    return adds ? tween.ownAxes : tween.local;
}

Vec3 RunningTween::Read() const {
    Transform& place = object->Place();
    switch (FamilyOf(tween.kind)) {
    case Family::Place: return UsesLocal() ? place.Position() : place.WorldPosition();
    case Family::Rotation: return UsesLocal() ? place.Angles() : place.WorldAngles();
    case Family::Scale: return place.Scale();
    case Family::Anchor: return {rectangle ? rectangle->AnchoredPosition() : Vec2{}, 0};
    default: return {};
    }
}

void RunningTween::Write(Vec3 value) const {
    if (!x || !y || !z) {
        const Vec3 now = Read();
        value = {x ? value.x : now.x, y ? value.y : now.y, z ? value.z : now.z};
    }
    Transform& place = object->Place();
    switch (FamilyOf(tween.kind)) {
    case Family::Place: return UsesLocal() ? place.SetPosition(value) : place.SetWorldPosition(value);
    case Family::Rotation: return UsesLocal() ? place.SetAngles(value) : place.SetWorldAngles(value);
    case Family::Scale: return place.SetScale(value);
    case Family::Anchor:
        if (rectangle) rectangle->SetAnchoredPosition(value);
        return;
    default: return;
    }
}

void RunningTween::Begin() {
    hasBegun = true;
    const TweenTarget& to = tween.to;
    x = to.x;
    y = to.y;
    z = to.z;
    if (tween.kind == TweenKind::AnchorTo) rectangle = object->Get<UIRectangle>();
    from = Read();
    switch (tween.kind) {
    case TweenKind::MoveTo:
    case TweenKind::ScaleTo:
    case TweenKind::ScaleFrom:
    case TweenKind::AnchorTo: change = to.value - from; break;
    case TweenKind::RotateTo:
        change = to.value - from;
        change = {ShorterWay(change.x), ShorterWay(change.y), ShorterWay(change.z)};
        break;
    case TweenKind::MoveBy:
        change = to.value;
        if (tween.ownAxes) {
            change = (tween.local ? object->Place().Rotation() : object->Place().WorldRotation()) * change;
            x |= change.x != 0;
            y |= change.y != 0;
            z |= change.z != 0;
        }
        break;
    case TweenKind::RotateBy: change = to.value * 360; break;
    default: change = to.value;
    }
    change = Times(change, Vec3(x, y, z));
    const bool isTo = tween.kind != TweenKind::MoveBy && tween.kind != TweenKind::RotateBy;
    goal = Returns() ? from : isTo ? to.value : from + change;
    float distance = change.Length();

    if (tween.kind == TweenKind::MoveTo && !to.points.empty()) {
        std::vector<Vec3> points{from};
        points.insert(points.end(), to.points.begin(), to.points.end());
        goal = points.back();
        path = MotionPath(std::move(points));
        distance = path.Length();
    }
    if (tween.kind == TweenKind::FadeTo) {
        for (const Ref<SpriteRenderer>& sprite : object->AllBelow<SpriteRenderer>(Inactive::Include))
            sprites.push_back({sprite, sprite->color.a});
    }
    frames = Clock::Frames(tween.speed > 0 ? distance / tween.speed : tween.time);
}

bool RunningTween::Step() {
    ++frame;
    const bool atEnd = frame >= frames;
    const float u = atEnd ? 1 : static_cast<float>(frame) / static_cast<float>(frames);
    Show(isBack ? 1 - u : u);
    if (atEnd) {
        if (tween.loop == TweenLoop::None) ended = true;
        if (tween.loop == TweenLoop::PingPong) isBack = !isBack;
        frame = 0;
    }
    return atEnd;
}

void RunningTween::Show(float u) {
    const bool isPunch = tween.kind == TweenKind::PunchScale || tween.kind == TweenKind::PunchRotation;
    const bool isShake = tween.kind == TweenKind::ShakeScale || tween.kind == TweenKind::ShakeRotation;
    const bool isEased = !(isPunch || isShake) || !tween.ease.curve.keys.empty();
    reached = u == 0 || u == 1 ? u : isEased ? tween.ease.At(u) : u;
    if (tween.kind == TweenKind::FadeTo) {
        for (const FadingSprite& faded : sprites)
            if (faded.sprite) faded.sprite->color.a = faded.alpha + (tween.to.value.x - faded.alpha) * reached;
    } else if (tween.kind != TweenKind::Value) {
        if (u == 1) Write(goal);
        else if (u == 0) Write(from);
        else if (isPunch) Write(from + change * Punch(tween, reached));
        else if (isShake) Write(from + Times(change, Tremble()) * (1 - reached));
        else if (tween.kind == TweenKind::ScaleFrom) Write(from + change * (1 - reached));
        else if (!path.IsEmpty()) Write(path.At(reached));
        else Write(from + change * reached);
    }
}

void RunningTween::End() {
    if (hasBegun && !ended && object && Returns()) Write(from);
    ended = true;
}

}
