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

void Rocker::OnPointerDown(Object*, Vec2) {
    Rest();
    Kit::PlaySoundAt(*this, sound, 0.5f);
    StartRoutine(Rock());
}

Routine Rocker::Rock() {
    constexpr float Duration = 5, Period = 1.6f;
    for (float time = 0; time < Duration; time += Clock::FrameTime) {
        const float left = 1 - time / Duration;
        Lean(lean * left * left * std::sin(2 * std::numbers::pi_v<float> * time / Period));
        co_await NextFrame();
    }
    Rest();
}

void Rocker::Lean(float angle) {
    const float turn = angle * std::numbers::pi_v<float> / 180;
    const Vec3 pivot = Place().Position();
    const Vec3 turned{pivot.x * std::cos(turn) - pivot.y * std::sin(turn),
                      pivot.x * std::sin(turn) + pivot.y * std::cos(turn), pivot.z};
    Place().Parent()->SetPosition(atRest.position + pivot - turned);
    Place().Parent()->SetAngles({0, 0, angle});
}

void Rocker::Rest() {
    StopRoutines();
    atRest.Put(Place().Parent());
}

void Rocker::Describe(TypeBuilder<Rocker>& type) {
    type.Name("Game", "Rocker");
    type.Base<ZDInteractive>();
    type.Field("sound", &Rocker::sound);
    type.Field("lean", &Rocker::lean);
}
template struct Registered<Rocker>;
