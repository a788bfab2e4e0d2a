#include "game/castle/kings/ZDCKingsRoomChildMoon.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr Vec3 MoonHinge{0.001f, -0.015f, 0};

void ZDCKingsRoomChildMoon::Start() {
    Fill(childMoonRb);
    if (psPos) particle = psPos->Get<ZDEInstantiateParticleSystem>();
}

void ZDCKingsRoomChildMoon::OnPointerDown(Object*, Vec2) { SetHeld(true); }

void ZDCKingsRoomChildMoon::OnPointerHold(Object*, Vec2 position) {
    float hook = Place().Parent() ? Place().Parent()->WorldPosition().x : 0;
    SetHeld(true);  // also when another finger has let go
    Place().SetAngles({0, 0, std::clamp((position.x - hook) * 25, -50.f, 50.f)});
}

void ZDCKingsRoomChildMoon::OnPointerUp(Object*, Vec2) {
    SetHeld(false);
    if (std::exchange(flag, true)) return;
    ac.Loop(*this, velmiraRoomAngelFlute, 0.15f);
    Kit::PlayEffect(particle);
    StartRoutine(DelayPointerDown());
}

void ZDCKingsRoomChildMoon::SetHeld(bool isHeld) {
    Place().SetPosition(MoonHinge);
    if (!childMoonRb) return;
    childMoonRb->SetBodyType(isHeld ? BodyType::Kinematic : BodyType::Dynamic);
    // Caught in mid-swing, a kinematic body would keep its speed and drift off its hook.
    childMoonRb->SetVelocity({0, 0});
    childMoonRb->SetAngularVelocity(0);
}

Routine ZDCKingsRoomChildMoon::DelayPointerDown() {
    co_await Seconds(5);
    Kit::StopEffect(particle);
    ac.Stop();
    flag = false;
}

void ZDCKingsRoomChildMoon::Describe(TypeBuilder<ZDCKingsRoomChildMoon>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKingsRoomChildMoon");
    type.Base<ZDInteractive>();
    type.Field("psPos", &ZDCKingsRoomChildMoon::psPos);
    type.Field("velmiraRoomAngelFlute", &ZDCKingsRoomChildMoon::velmiraRoomAngelFlute);
}
template struct Registered<ZDCKingsRoomChildMoon>;
