#include "game/household/bath/ZDEDuck.h"
#include <array>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

static Ref<Animator> SwitchAnimator(ZDEDuck& duck) {
    return duck.switcher ? duck.switcher->Owner().Get<Animator>() : nullptr;
}
static const AnimatorName<ZDEDuck> DuckOn("On", SwitchAnimator), DuckOff("Default", SwitchAnimator);

void ZDEDuck::Start() {
    Ref<ZDDraggableObject> duck;
    if (!Fill(duck) || !switcher) return;
    switcher->OnPointerDown.Add(this, &ZDEDuck::HandleSwitcher);
    duck->OnRemovedFromSocket.Add(this, &ZDEDuck::HandleRemovedFromSocket);
    duck->OnPointerDown.Add(this, &ZDEDuck::HandleDuckMouseDown);
    Switch(false);
}

bool ZDEDuck::IsInWater() const {
    Ref<ZDSocket> place = Kit::SocketOf(*this);
    return place && place->HasTag(sock.socketTag);
}

void ZDEDuck::HandleRemovedFromSocket(Object*, ZDSocket* socket) {
    if (socket->HasTag(sock.socketTag)) Switch(false);
}

void ZDEDuck::HandleSwitcher(Object*, Vec2) {
    if (IsInWater()) Switch(!isOn);
}

void ZDEDuck::Switch(bool on) {
    isOn = on;
    StopRoutines();
    duckSoundAc.Stop();
    Kit::PlayState(switcher->Owner().Get<Animator>(), on ? DuckOn : DuckOff);
    if (on) Swim();
}

void ZDEDuck::Swim() {
    constexpr float reach = 0.4f, outside = 0.01f;
    LayerMask mask = LayerMask::Of(PhysicsLayer::Water);
    std::array<Ref<Collider>, 1> water;
    if (Physics::OverlapCircle(WorldPosition(), reach, mask, water) == 0) return;
    Box bounds = water[0]->Bounds();
    RayHit left = Physics::Ray({bounds.Min().x - outside, WorldPositionY()}, {1, 0}, bounds.Size().x, mask);
    RayHit right = Physics::Ray({bounds.Max().x + outside, WorldPositionY()}, {-1, 0}, bounds.Size().x, mask);
    if (left.collider && right.collider) StartRoutine(YMove(left.point.x, right.point.x));
}

Routine ZDEDuck::YMove(float minX, float maxX) {
    constexpr float stroke = 0.02f;  // a frame
    duckSoundAc.Loop(*this, duckSound);
    const Ref<ZDDraggableObject> duck = Owner().Get<ZDDraggableObject>();
    for (; IsInWater(); co_await NextFrame()) {
        if (duck->IsUnderFinger()) continue;
        bool looksLeft = Scale().x > 0;
        float x = WorldPositionX();
        if (looksLeft ? x > minX : x < maxX) SetWorldPositionX(looksLeft ? x - stroke : x + stroke);
        else SetScale({looksLeft ? -1.f : 1.f, 1});
    }
}

void ZDEDuck::Describe(TypeBuilder<ZDEDuck>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDuck");
    type.Base<ZDBehaviour>();
    type.Field("duckSound", &ZDEDuck::duckSound);
    type.Field("targetPoint", &ZDEDuck::targetPoint);
    type.Field("switcher", &ZDEDuck::switcher);
    type.Field("sock", &ZDEDuck::sock);
}
template struct Registered<ZDEDuck>;
