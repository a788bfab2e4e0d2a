#include "game/wizard/lions/WizardLionStatue.h"
#include <algorithm>
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Hsv.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

static Ref<ZDEInstantiateParticleSystem> SparklesAround(const Component* place) {
    Ref<SpriteRenderer> picture = place ? place->Owner().Above<SpriteRenderer>(Inactive::Skip) : nullptr;
    return picture ? picture->Owner().Below<ZDEInstantiateParticleSystem>() : nullptr;
}

void WizardLionStatue::Start() {
    jawTarget = Jaw().Place().WorldPosition().y;
    for (const Ref<ZDSocket>& socket : GemSockets()) {
        socket->CanReceive.Add(this, &WizardLionStatue::MayReceive);
        socket->OnRemovedObject.Add(this, &WizardLionStatue::HandleGemTaken);
    }
    ZDSharing::Instance().onBeforeSave.Add(this, &WizardLionStatue::ZDSharing_OnBeforeSave);
}

void WizardLionStatue::OpenMouth() {
    SetBoxColliders(false);
    jawTarget = JawOpen;
    Tweens::Start(
        &Jaw(), {.to = OnlyY(JawOpen), .time = OpeningTime, .then = {this, &WizardLionStatue::SetBoxColliders, true}});
}

void WizardLionStatue::CloseMouth(AudioClip* sound, Ease ease, const MethodCall& then) {
    Kit::PlaySoundAt(*this, sound);
    jawTarget = JawClosed;
    Tweens::Start(&Jaw(), {.to = OnlyY(JawClosed), .time = ClosingTime, .ease = ease, .then = then});
}

void WizardLionStatue::ZDSharing_OnBeforeSave() {
    Tweens::Stop(&Jaw());
    Vec3 jaw = Jaw().Place().WorldPosition();
    Jaw().Place().SetWorldPosition({jaw.x, jawTarget, jaw.z});
    SetBoxColliders(true);
}

void WizardLionStatue::SetBoxColliders(bool value) {
    gemLocks.clear();
    if (value) return;
    for (const Ref<ZDSocket>& socket : GemSockets())
        if (Ref<ZDDraggableObject> gem = socket->FirstChild())
            gemLocks.push_back(gem->Physics()->DraggableCollider()->Lock());
}

// While a reward waits, no gem is a wrong one.
bool WizardLionStatue::MayReceive(ZDSocket* hole, ZDDraggableObject*) { return hole->Count() == 0 || !HoldsReward(); }

void WizardLionStatue::HandleGemTaken(Object*, ZDDraggableObject*) {
    if (NumberOfGems() == 0) cheered = {};
}

Ref<SpriteRenderer> WizardLionStatue::PictureOf(const ZDDraggableObject* gem) {
    return gem ? gem->Owner().Below<SpriteRenderer>() : nullptr;
}

Color WizardLionStatue::ColorOf(const ZDDraggableObject* gem) {
    Ref<SpriteRenderer> picture = PictureOf(gem);
    return picture ? picture->color : Kit::White;
}

int WizardLionStatue::NumberOfGems() const {
    return static_cast<int>(
        std::ranges::count_if(GemSockets(), [](const Ref<ZDSocket>& socket) { return socket->Count() > 0; }));
}

void WizardLionStatue::DestroyGems() {
    for (const Ref<ZDSocket>& socket : GemSockets())
        if (Ref<ZDDraggableObject> gem = socket->FirstChild()) gem->DestroyMe();
}

Ref<ZDClickSpawner> WizardLionStatue::SpawnerFor(const Color& color) const {
    const std::string_view hue = Kit::NameOfHue(color);
    if (hue.empty()) return nullptr;
    Log::Info(std::string(hue), this);
    return hue == "blue"     ? spawnerBlue
           : hue == "green"  ? spawnerGreen
           : hue == "yellow" ? spawnerYellow
           : hue == "purple" ? spawnerPurple
                             : spawnerRed;
}

void WizardLionStatue::GiveReward(const Color& color) {
    Ref<ZDClickSpawner> spawner = SpawnerFor(color);
    if (!spawner || !spawner->GenerateNewItem()) return;
    Kit::PlayEffect(SparklesAround(spawner->spawnTarget));
    if (!Kit::IsSameColor(std::exchange(cheered, color), color)) Joys::Celebrate(mouthSocket->WorldPosition());
}

// By the tree, because after a load the socket may not have counted what lies in it yet.
bool WizardLionStatue::HoldsReward() const { return mouthSocket->Owner().Below<ZDDraggableObject>(); }

void WizardLionStatue::DestroyRewards() {
    for (const Ref<ZDClickSpawner>& spawner : {spawnerYellow, spawnerRed, spawnerBlue, spawnerGreen, spawnerPurple})
        if (spawner && spawner->spawnTarget)
            if (auto reward = spawner->spawnTarget->Owner().Below<ZDDraggableObject>()) reward->DestroyMe();
}

Ref<ZDEInstantiateParticleSystem> WizardLionStatue::MouthSparkles() const { return SparklesAround(mouthSocket); }

void WizardLionStatue::Describe(TypeBuilder<WizardLionStatue>& type) {
    type.Name("Game", "WizardLionStatue");
    type.Base<ZDBehaviour>();
    type.Field("mouthSocket", &WizardLionStatue::mouthSocket);
    type.Field("closedEyes", &WizardLionStatue::closedEyes);
    type.Field("spawnerYellow", &WizardLionStatue::spawnerYellow);
    type.Field("spawnerRed", &WizardLionStatue::spawnerRed);
    type.Field("spawnerBlue", &WizardLionStatue::spawnerBlue);
    type.Field("spawnerGreen", &WizardLionStatue::spawnerGreen);
    type.Field("spawnerPurple", &WizardLionStatue::spawnerPurple);
    type.Field("cheered", &WizardLionStatue::cheered);
    type.Method("SetBoxColliders", &WizardLionStatue::SetBoxColliders);
}
template struct Registered<WizardLionStatue>;
