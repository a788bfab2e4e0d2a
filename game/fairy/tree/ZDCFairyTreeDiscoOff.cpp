#include "game/fairy/tree/ZDCFairyTreeDiscoOff.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/fairy/tree/ZDCFairyTreeDisco.h"
#include "game/kit/Colors.h"

void ZDCFairyTreeDiscoOff::Arm() {
    SetCollider(true);
    ShowSwitch(redStateOff);
}

void ZDCFairyTreeDiscoOff::ShowSwitch(Sprite* state) {
    if (auto look = Owner().Get<SpriteRenderer>()) look->sprite = state;
}

void ZDCFairyTreeDiscoOff::OnPointerDown(Object*, Vec2) {
    SetCollider(false);
    ac.Play(*this, sound);
    ShowSwitch(redStateOn);
    StartRoutine(TurnWhite());
}

Routine ZDCFairyTreeDiscoOff::TurnWhite() {
    Ref<ZDCFairyTreeDisco> disco = discoSwitch ? discoSwitch->Get<ZDCFairyTreeDisco>() : nullptr;
    if (disco) disco->ShowSwitch(false);
    co_await Seconds(0.5f);
    if (disco) disco->EndShow();
    for (const Ref<SceneObject>& bulb : bulbs)
        if (auto glass = bulb ? bulb->Below<SpriteRenderer>() : nullptr) glass->color = Kit::White;
    for (const Ref<ParticleSystem>& effect : particleSystems)
        if (effect) effect->Stop();
    co_await Seconds(1);
    if (disco) disco->Unlock();
}

void ZDCFairyTreeDiscoOff::Describe(TypeBuilder<ZDCFairyTreeDiscoOff>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeDiscoOff");
    type.Base<ZDInteractive>();
    type.Field("discoSwitch", &ZDCFairyTreeDiscoOff::discoSwitch);
    type.Field("bulbs", &ZDCFairyTreeDiscoOff::bulbs);
    type.Field("particleSystems", &ZDCFairyTreeDiscoOff::particleSystems);
    type.Field("redStateOn", &ZDCFairyTreeDiscoOff::redStateOn);
    type.Field("redStateOff", &ZDCFairyTreeDiscoOff::redStateOff);
    type.Field("sound", &ZDCFairyTreeDiscoOff::sound);
}
template struct Registered<ZDCFairyTreeDiscoOff>;
