#include "game/household/fittings/Rocker.h"
#include <cmath>
#include <numbers>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static constexpr float Swing = 2 * std::numbers::pi_v<float> / 1.6f;  // radians a second

void Rocker::Start() {
    atRest = Kit::Pose::Of(Place().Parent());
    Kit::RestNowAndBeforeSaves(this, &Rocker::Rest);
    Kit::EachBelow<ZDSocket>(&Place().Parent()->Owner(), Inactive::Include, [&](ZDSocket& seat) {
        if (seat.DraggableParent()) return;  // the hand of somebody who is there already
        seat.OnReceivedObject.Add(this, &Rocker::OnSeated);
        seat.OnRemovedObject.Add(this, &Rocker::OnLeft);
    });
}

void Rocker::OnSeated(Object* sender, ZDDraggableObject* rider) {
    rider->OnTapped.AddOnce(this, &Rocker::OnPointerDown);
    if (Ref<ZDSocket> seat = As<ZDSocket>(sender); seat && !seat->isRestoring) OnPointerDown(rider, {});
}

void Rocker::OnLeft(Object*, ZDDraggableObject* rider) { rider->OnTapped.Remove(this, &Rocker::OnPointerDown); }

// In the middle of a swing it is pushed on the way that it goes.
void Rocker::OnPointerDown(Object*, Vec2) {
    StopRoutines();
    Kit::PlaySoundAt(*this, sound, 0.5f);
    speed = std::copysign(lean * Swing, speed);
    StartRoutine(Rock());
}

Routine Rocker::Rock() {
    constexpr float Friction = 1.4f, AtRest = 0.4f;
    while (std::hypot(angle * Swing, speed) > AtRest * Swing) {
        speed -= (angle * Swing * Swing + speed * Friction) * Clock::FrameTime;
        angle += speed * Clock::FrameTime;
        Lean();
        co_await NextFrame();
    }
    Rest();
}

void Rocker::Lean() {
    const float turn = angle * std::numbers::pi_v<float> / 180;
    const Vec3 pivot = Place().Position();
    const Vec3 turned{pivot.x * std::cos(turn) - pivot.y * std::sin(turn),
                      pivot.x * std::sin(turn) + pivot.y * std::cos(turn), pivot.z};
    Place().Parent()->SetPosition(atRest.position + pivot - turned);
    Place().Parent()->SetAngles({0, 0, angle});
}

void Rocker::Rest() {
    StopRoutines();
    angle = speed = 0;
    atRest.Put(Place().Parent());
}

void Rocker::Describe(TypeBuilder<Rocker>& type) {
    type.Name("Game", "Rocker");
    type.Base<ZDInteractive>();
    type.Field("sound", &Rocker::sound);
    type.Field("lean", &Rocker::lean);
}
template struct Registered<Rocker>;
