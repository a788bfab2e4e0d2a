#include "game/household/bath/ZDEGrandparentsSinkController.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr float SinkHoldsWaterAbove = 0.5f, SinkEmptiesBelow = 0.9f;

void ZDEGrandparentsSinkController::Wake() { hasWater = scaleThis && scaleThis->Scale().y > SinkHoldsWaterAbove; }

void ZDEGrandparentsSinkController::Start() {
    for (const Ref<ZDClickableObject>& tap : {co1, co2})
        if (tap) tap->OnPointerDown.Add(this, &ZDEGrandparentsSinkController::HandleDown);
    if (IsRunning() || !IsEmpty()) FollowTaps();
}

bool ZDEGrandparentsSinkController::IsFull() const {
    return scaleThis && (scaleThis->Scale().x >= 1 || scaleThis->Scale().y >= 1);
}

bool ZDEGrandparentsSinkController::IsEmpty() const {
    return !scaleThis || scaleThis->Scale().x <= 0 || scaleThis->Scale().y <= 0;
}

void ZDEGrandparentsSinkController::HandleDown(Object* sender, Vec2) {
    Ref<ZDClickableObject> tap = sender == co2.Get() && co2 ? co2 : co1;
    bool& isOpen = !co1 || !co2 ? isPlaying : tap == co1 ? left : right;
    isOpen = !isOpen;
    FollowTaps();
    if (handleSprite && tap)
        Kit::EachBelow<SpriteRenderer>(&tap->Owner(), Inactive::Skip,
                                       [](SpriteRenderer& each) { each.SetEnabled(!each.IsEnabled()); });
}

void ZDEGrandparentsSinkController::FollowTaps() {
    SetParticle(IsRunning());
    IsRunning() ? PlaySound() : StopSound();
    if (scaleThis) IsRunning() ? StartFilling() : StopFilling();
}

void ZDEGrandparentsSinkController::PlaySound() {
    StopSound();
    aud.Loop(*this, waterloopSound);
}

void ZDEGrandparentsSinkController::StopSound() { aud.Stop(); }
void ZDEGrandparentsSinkController::SetParticle(bool on) { on ? Kit::PlayEffect(psInst) : Kit::StopEffect(psInst); }

void ZDEGrandparentsSinkController::StartFilling() {
    CancelCalls(&ZDEGrandparentsSinkController::StartDecreasing);
    StopRoutines();
    StartRoutine(Filling());
}

void ZDEGrandparentsSinkController::StopFilling() {
    StopRoutines();
    CallLater(&ZDEGrandparentsSinkController::StartDecreasing, time);
}

void ZDEGrandparentsSinkController::StartDecreasing() { StartRoutine(Decreasing()); }

Routine ZDEGrandparentsSinkController::Filling() {
    while (scaleThis && !IsFull()) {
        scaleThis->SetScale(scaleThis->Scale() + speed);
        if (scaleThis->Scale().y > SinkHoldsWaterAbove) hasWater = true;
        co_await NextFrame();
    }
    if (IsFull()) onFull.Raise(this);
}

Routine ZDEGrandparentsSinkController::Decreasing() {
    while (!IsEmpty()) {
        scaleThis->SetScale(scaleThis->Scale() - speed * 2.f);
        if (scaleThis->Scale().y < SinkEmptiesBelow && std::exchange(hasWater, false)) onEmptyingTub.Raise(this);
        co_await NextFrame();
    }
}

void ZDEGrandparentsSinkController::Describe(TypeBuilder<ZDEGrandparentsSinkController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGrandparentsSinkController");
    type.Base<ZDBehaviour>();
    type.Event("onFull", &ZDEGrandparentsSinkController::onFull);
    type.Event("onEmptyingTub", &ZDEGrandparentsSinkController::onEmptyingTub);
    type.Field("psInst", &ZDEGrandparentsSinkController::psInst);
    type.Field("waterloopSound", &ZDEGrandparentsSinkController::waterloopSound);
    type.Field("scaleThis", &ZDEGrandparentsSinkController::scaleThis);
    type.Field("speed", &ZDEGrandparentsSinkController::speed);
    type.Field("time", &ZDEGrandparentsSinkController::time);
    type.Field("co1", &ZDEGrandparentsSinkController::co1);
    type.Field("handleSprite", &ZDEGrandparentsSinkController::handleSprite);
    type.Field("co2", &ZDEGrandparentsSinkController::co2);
    type.Field("left", &ZDEGrandparentsSinkController::left);
    type.Field("right", &ZDEGrandparentsSinkController::right);
    type.Field("isPlaying", &ZDEGrandparentsSinkController::isPlaying);
    type.Method("PlaySound", &ZDEGrandparentsSinkController::PlaySound);
    type.Method("StopSound", &ZDEGrandparentsSinkController::StopSound);
    type.Method("SetParticle", &ZDEGrandparentsSinkController::SetParticle);
    type.Method("StartFilling", &ZDEGrandparentsSinkController::StartFilling);
    type.Method("StopFilling", &ZDEGrandparentsSinkController::StopFilling);
    type.Method("StartDecreasing", &ZDEGrandparentsSinkController::StartDecreasing);
}
template struct Registered<ZDEGrandparentsSinkController>;
