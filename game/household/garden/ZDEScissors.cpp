#include "game/household/garden/ZDEScissors.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/LayerMask.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/household/garden/ZDESprout.h"
#include "game/kit/Blend.h"
#include "game/kit/Maths.h"
#include "game/kit/Work.h"

constexpr int Snips = 3;
constexpr float BeforeSnips = 1.2f, HalfSnip = 0.2f;

void ZDEScissors::Start() { ZDSharing::Instance().onBeforeSave.Add(this, &ZDEScissors::Rest); }

Ref<ZDESprout> ZDEScissors::FindPlant() {
    auto toCut = [](const SceneObject& object) {
        Ref<ZDESprout> plant = object.Get<ZDESprout>();
        return plant && plant->allGrown && !plant->hasBeenCut ? plant : nullptr;
    };
    constexpr float Frames = 0.1f;
    return Kit::FindWork(*Draggable(), WorldPosition(), LayerMask::Of(PhysicsLayer::Default), toCut,
                         BeforeSnips + 2 * Snips * HalfSnip + Frames, {0, -1});
}

void ZDEScissors::OnPointerHold(Object*, Vec2) {
    Ref<ZDESprout> plant = FindPlant();
    if (!plant) return Rest();
    SetWorldPosition(plant->WorldPosition() + socket.offset);
    if (plant == snipped) return;
    snipped = plant;
    StopRoutines();  // snips at its neighbour, or from before a release
    StartRoutine(YMove(plant));
}

void ZDEScissors::OnPointerUp(Object*, Vec2) {
    snipped = nullptr;
    SetBlade(0);
}

void ZDEScissors::Rest() {
    StopRoutines();
    snipped = nullptr;
    SetBlade(0);
}

void ZDEScissors::SetBlade(float angle) {
    if (scissorSprite) scissorSprite->Place().SetAngles({0, 0, angle});
}

Routine ZDEScissors::YMove(Ref<ZDESprout> plant) {
    co_await Seconds(BeforeSnips);
    for (int snip = 0; snip < Snips; ++snip) {
        co_await YTurnBlade(0, 15);
        scissorSoundAc.Play(*this, scissorSound);
        co_await YTurnBlade(15, 0);
    }
    if (plant && plant->allGrown && plant->isBush && !plant->hasBeenCut) plant->Cut();
}

Routine ZDEScissors::YTurnBlade(float from, float to) {
    for (float t : Kit::Blend(HalfSnip)) {
        SetBlade(Kit::Mix(from, to, (1 + 2 * t) / 3));  // it jumps a third of the way at once
        co_await NextFrame();
    }
}

void ZDEScissors::Describe(TypeBuilder<ZDEScissors>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEScissors");
    type.Base<ZDInteractive>();
    type.Field("scissorSound", &ZDEScissors::scissorSound);
    type.Field("scissorSprite", &ZDEScissors::scissorSprite);
    type.Field("socket", &ZDEScissors::socket);
    type.WorkedOut("isOver", &ZDEScissors::IsOver);
    type.WorkedOut("alreadyCalled", &ZDEScissors::IsOver);
}
template struct Registered<ZDEScissors>;
