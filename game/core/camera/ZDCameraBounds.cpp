#include "game/core/camera/ZDCameraBounds.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/render/Camera.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"

void ZDCameraBounds::Start() { CalculateCameraView(); }

Ref<Camera> ZDCameraBounds::GameCamera() {
    if (!gameCamera) gameCamera = Owner().Get<Camera>();
    return gameCamera;
}

float ZDCameraBounds::SteadySize() { return GameCamera()->OrthographicSize() + shakeZoom; }
float ZDCameraBounds::Tremble() { return Fingers::Tremble * 2 * SteadySize(); }

void ZDCameraBounds::CalculateCameraView() {
    float height = 2 * GameCamera()->OrthographicSize();
    Vec2 center = WorldPosition();
    rect = {center.x, center.y, height * GameCamera()->Aspect(), height};
}

Rectangle ZDCameraBounds::Rect() {
    if (std::exchange(frameIndex, Clock::Frame()) != Clock::Frame()) CalculateCameraView();
    return {rect.x, rect.y + bonusHeight / 2, rect.width, rect.height + bonusHeight};
}

void ZDCameraBounds::Shake() {
    if (!Shaking) StartRoutine(YShake());
}

// Where the camera would stand if nobody shook it: whoever moved it meanwhile wins.
Vec2 ZDCameraBounds::WithoutShake(Vec2 steady, Vec2 shaken) const {
    Vec2 now = WorldPosition();
    return {now.x != shaken.x ? now.x : steady.x, now.y != shaken.y ? now.y : steady.y};
}

// The shake is an offset on top of wherever the camera is: a room change meanwhile stays in force.
Routine ZDCameraBounds::YShake() {
    constexpr float duration = 0.25f, magnitude = 0.3f;
    Shaking = true;
    Vec2 offset{}, shaken = WorldPosition(), steady = shaken;
    float size = GameCamera()->OrthographicSize();
    for (float elapsed = 0; elapsed < duration;) {
        elapsed += Clock::FrameTime;
        float t = elapsed / duration * 4 - 3, damper = t < 0 ? 1 : 1 - std::min(t, 1.f);
        shakeZoom = damper * magnitude;
        GameCamera()->SetOrthographicSize(size - shakeZoom);
        Vec2 wanted{2 * Chance().Value() - 1, 2 * Chance().Value() - 1};
        offset += (wanted * damper * magnitude - offset) * std::clamp(10 * Clock::FrameTime, 0.f, 1.f);
        steady = WithoutShake(steady, shaken);
        SetWorldPosition(steady + offset);
        shaken = WorldPosition();
        co_await NextFrame();
    }
    SetWorldPosition(WithoutShake(steady, shaken));
    Shaking = false;
}

void ZDCameraBounds::Describe(TypeBuilder<ZDCameraBounds>& type) {
    type.Name("Game", "Zandrel.Core.ZDCameraBounds");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("Shaking", &ZDCameraBounds::Shaking);
    type.Field("bonusHeight", &ZDCameraBounds::bonusHeight);
    type.Method("Shake", &ZDCameraBounds::Shake);
}
template struct Registered<ZDCameraBounds>;
