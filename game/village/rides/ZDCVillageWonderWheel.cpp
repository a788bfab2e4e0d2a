#include "game/village/rides/ZDCVillageWonderWheel.h"
#include <algorithm>
#include <cmath>
#include <utility>
#include "engine/animation/Ease.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/RoutineHandle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ISensitive.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/village/rides/ZDCVillageChairsLookAt.h"

static constexpr float WheelLeverOnAngle = 80;

void ZDCVillageWonderWheel::Wake() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCVillageWonderWheel::AfterLoad);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCVillageWonderWheel::BeforeSave);
}

void ZDCVillageWonderWheel::Start() {
    stickSwitch->OnPointerDown.Add(this, &ZDCVillageWonderWheel::HandlePointerDown);
    for (const Gondola& gondola : Gondolas()) {
        gondola.seat->OnReceivedObject.Add(this, &ZDCVillageWonderWheel::HandleReceivedChar);
        gondola.seat->OnRemovedObject.Add(this, &ZDCVillageWonderWheel::HandleRemovedChar);
    }
    // A save may have caught the lever on its way: it arrives, and the wheel does what it says.
    stickSwitch->SetLocalRotation(isOn ? WheelLeverOnAngle : 0);
    wheelIsRotating = isOn;
    if (!isOn) StandStill();  // or it may have been running out
    Kit::Hide(lights);
}

std::array<ZDCVillageWonderWheel::Gondola, 4> ZDCVillageWonderWheel::Gondolas() {
    return {{{socket, charRigidbodys, charColliders},
             {socket1, charRigidbodys1, charColliders1},
             {socket2, charRigidbodys2, charColliders2},
             {socket3, charRigidbodys3, charColliders3}}};
}

// ---- turning

void ZDCVillageWonderWheel::HandlePointerDown(Object*, Vec2) {
    leverLock = Kit::TapLock(stickSwitch->Owner());
    isOn = !isOn;
    Tweens::Stop(&stickSwitch->Owner());
    const MethodCall then(this, isOn ? &ZDCVillageWonderWheel::StartWheel : &ZDCVillageWonderWheel::StopWheel);
    Tweens::Start(&stickSwitch->Owner(), {.kind = TweenKind::RotateTo,
                                          .to = OnlyZ(isOn ? WheelLeverOnAngle : 0),
                                          .speed = 120,
                                          .ease = Ease::InBack,
                                          .local = true,
                                          .then = then});
}

void ZDCVillageWonderWheel::End(RoutineHandle& routine) { StopRoutine(std::exchange(routine, {})); }

void ZDCVillageWonderWheel::StartWheel() {
    wheelIsRotating = true;
    ac.Loop(*this, sound);
    leverLock = {};
    wheelRigidbody->SetConstraints(wheelRigidbody->Constraints() & ~Body::FreezeRotation);
    for (RoutineHandle* routine : {&wheelRotation, &blinkLights, &freezeRotation}) End(*routine);
    wheelRotation = StartRoutine(RotateWheel());
    blinkLights = StartRoutine(BlinkLights());
}

void ZDCVillageWonderWheel::StopWheel() {
    ac.Stop();
    leverLock = {};
    End(blinkLights);
    Kit::Hide(lights);
    if (!wheelRotation) return;
    End(wheelRotation);
    wheelIsRotating = false;
    wheelRigidbody->SetAngularDrag(2);
    freezeRotation = StartRoutine(FreezeRotation());
}

/// It waits for whoever may be about to get off.
bool ZDCVillageWonderWheel::HasRiderUnderFinger() {
    return std::ranges::any_of(Gondolas(), [](const Gondola& gondola) {
        Ref<ZDDraggableObject> rider = gondola.seat->FirstChild();
        return rider && rider->IsUnderFinger();
    });
}

Routine ZDCVillageWonderWheel::RotateWheel() {
    wheelRigidbody->SetAngularDrag(0);
    Kit::EachBelow<ZDCVillageChairsLookAt>(&Owner(), Inactive::Skip,
                                           [](ZDCVillageChairsLookAt& chair) { chair.StartLookAt(); });
    for (;;) {
        wheelRigidbody->SetAngularVelocity(HasRiderUnderFinger() ? 0 : acceleration);
        // In this part of a turn the gondolas keep the order they have.
        float turn = std::fmod(std::abs(wheelRigidbody->Place().Rotation().z), 0.5f);
        if (turn < 0.2f || turn > 0.3f) HandleSortingGroups();
        co_await NextFrame();
    }
}

void ZDCVillageWonderWheel::HandleSortingGroups() {
    for (const Gondola& gondola : Gondolas())
        gondola.seat->SetSortingOrder(gondola.seat->WorldPositionY() < 2.7f ? 10005 : 10002);
}

Routine ZDCVillageWonderWheel::BlinkLights() {
    for (bool lit = false;; lit = !lit) {
        Kit::Show(lights, lit);
        co_await Seconds(1);
    }
}

Routine ZDCVillageWonderWheel::FreezeRotation() {
    for (int64_t end = Clock::Frame() + Clock::Frames(2); Clock::Frame() < end && !HasRiderUnderFinger();)
        co_await NextFrame();
    StandStill();
    Kit::EachBelow<ZDCVillageChairsLookAt>(&Owner(), Inactive::Skip,
                                           [](ZDCVillageChairsLookAt& chair) { chair.StopLookAt(); });
}

void ZDCVillageWonderWheel::StandStill() {
    wheelRigidbody->SetAngularVelocity(0);
    wheelRigidbody->SetConstraints(wheelRigidbody->Constraints() | Body::FreezeRotation);
}

// ---- riders

// During the ride, too, a face can be chosen, and the rider is fed, dressed and given things.
static bool StaysOn(const Component& part) { return part.Owner().Get<ZDEEmotions>() || part.Owner().Get<ISensitive>(); }

void ZDCVillageWonderWheel::Gondola::SwitchParts(bool on) const {
    for (const Ref<Body>& body : bodies)
        if (body && !StaysOn(*body)) body->SetSimulated(on);
    for (const Ref<BoxCollider>& collider : colliders)
        if (collider && !StaysOn(*collider)) collider->SetEnabled(on);
}

void ZDCVillageWonderWheel::Gondola::DisableCharacterStuff(ZDDraggableObject& rider) const {
    SceneObject* sprites = &rider.Sprites()->Owner();
    Kit::EachBelow<Body>(sprites, Inactive::Skip, [this](Body& body) {
        if (body.IsSimulated() && !Kit::Contains(bodies, Ref<Body>(&body))) bodies.push_back(&body);
    });
    Kit::EachBelow<BoxCollider>(sprites, Inactive::Skip, [this](BoxCollider& box) {
        if (box.IsEnabled() && !Kit::Contains(colliders, Ref<BoxCollider>(&box))) colliders.push_back(&box);
    });
    SwitchParts(false);
}

void ZDCVillageWonderWheel::Gondola::EnableCharacterStuff() const {
    SwitchParts(true);
    bodies.clear();
    colliders.clear();
}

void ZDCVillageWonderWheel::HandleReceivedChar(Object* sender, ZDDraggableObject* rider) {
    for (const Gondola& gondola : Gondolas())
        if (gondola.seat.Get() == sender) gondola.DisableCharacterStuff(*rider);
}

void ZDCVillageWonderWheel::HandleRemovedChar(Object* sender, ZDDraggableObject*) {
    for (const Gondola& gondola : Gondolas())
        if (gondola.seat.Get() == sender) gondola.EnableCharacterStuff();
}

// ---- saves

void ZDCVillageWonderWheel::BeforeSave() {
    for (const Gondola& gondola : Gondolas()) gondola.SwitchParts(true);
}

void ZDCVillageWonderWheel::AfterLoad() {
    if (wheelIsRotating) {
        ac.Stop();
        StartWheel();
    }
    StartRoutine(DelayedAfterLoad());
}

// The seat is asked, not the tree of objects: a rider that is out of view waits on the shelf, but keeps its seat.
Routine ZDCVillageWonderWheel::DelayedAfterLoad() {
    co_await Seconds(0.1f);
    for (const Gondola& gondola : Gondolas())
        if (Kit::HeldBy<ZDECharacterController>(gondola.seat)) gondola.SwitchParts(false);
        else gondola.EnableCharacterStuff();
}

void ZDCVillageWonderWheel::Describe(TypeBuilder<ZDCVillageWonderWheel>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageWonderWheel");
    type.Base<ZDBehaviour>();
    type.Field("stickSwitch", &ZDCVillageWonderWheel::stickSwitch);
    type.Field("wheelRigidbody", &ZDCVillageWonderWheel::wheelRigidbody);
    type.Field("acceleration", &ZDCVillageWonderWheel::acceleration);
    type.Field("socket", &ZDCVillageWonderWheel::socket);
    type.Field("socket1", &ZDCVillageWonderWheel::socket1);
    type.Field("socket2", &ZDCVillageWonderWheel::socket2);
    type.Field("socket3", &ZDCVillageWonderWheel::socket3);
    type.Field("charRigidbodys", &ZDCVillageWonderWheel::charRigidbodys);
    type.Field("charRigidbodys1", &ZDCVillageWonderWheel::charRigidbodys1);
    type.Field("charRigidbodys2", &ZDCVillageWonderWheel::charRigidbodys2);
    type.Field("charRigidbodys3", &ZDCVillageWonderWheel::charRigidbodys3);
    type.Field("charColliders", &ZDCVillageWonderWheel::charColliders);
    type.Field("charColliders1", &ZDCVillageWonderWheel::charColliders1);
    type.Field("charColliders2", &ZDCVillageWonderWheel::charColliders2);
    type.Field("charColliders3", &ZDCVillageWonderWheel::charColliders3);
    type.Field("sound", &ZDCVillageWonderWheel::sound);
    type.Field("lights", &ZDCVillageWonderWheel::lights);
    type.Field("wheelIsRotating", &ZDCVillageWonderWheel::wheelIsRotating);
    type.Field("isOn", &ZDCVillageWonderWheel::isOn);
    type.Method("StartWheel", &ZDCVillageWonderWheel::StartWheel);
    type.Method("StopWheel", &ZDCVillageWonderWheel::StopWheel);
}
template struct Registered<ZDCVillageWonderWheel>;
