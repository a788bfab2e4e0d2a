#include "game/wizard/lions/ZDCWizardLionvTolvek.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

std::vector<Ref<SpriteRenderer>> ZDCWizardLionvTolvek::SocketWithBarSprite::Sprites() const {
    std::vector<Ref<SpriteRenderer>> all = barSprite;
    if (flowSprite) all.push_back(flowSprite);
    return all;
}

Color ZDCWizardLionvTolvek::SocketWithBarSprite::Shown() const {
    return barSprite.empty() ? Kit::White : barSprite.front()->color;
}

void ZDCWizardLionvTolvek::SocketWithBarSprite::Paint(const Color& color) const {
    for (const Ref<SpriteRenderer>& bar : barSprite) bar->color = color;
    if (flowSprite) flowSprite->color = color;
}

void ZDCWizardLionvTolvek::Start() {
    for (const SocketWithBarSprite& entry : socketEffects) {
        entry.sockets->OnReceivedObject.Add(this, &ZDCWizardLionvTolvek::Sock_sockets_OnReceivedObject);
        entry.sockets->OnRemovedObject.Add(this, &ZDCWizardLionvTolvek::Sock_sockets_OnRemovedObject);
    }
    mouthSocket->OnRemovedObject.Add(this, &ZDCWizardLionvTolvek::MouthSocket_OnRemovedObject);
    WizardLionStatue::Start();
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardLionvTolvek::GoOnAfterLoad);
    oneByBarSpriteRoutine.resize(barSprites.size());
}

std::vector<Ref<ZDSocket>> ZDCWizardLionvTolvek::GemSockets() const {
    std::vector<Ref<ZDSocket>> all;
    for (const SocketWithBarSprite& entry : socketEffects) all.push_back(entry.sockets);
    return all;
}

SceneObject& ZDCWizardLionvTolvek::Jaw() const { return mouth->Owner(); }

ZDCWizardLionvTolvek::SocketWithBarSprite* ZDCWizardLionvTolvek::GetSocketBarBySocket(const Object* socket) {
    for (SocketWithBarSprite& entry : socketEffects)
        if (entry.sockets.Get() == socket) return &entry;
    return nullptr;
}

// ---- gems and reward

void ZDCWizardLionvTolvek::Sock_sockets_OnReceivedObject(Object* sender, ZDDraggableObject* gem) {
    SocketWithBarSprite* entry = GetSocketBarBySocket(sender);
    if (entry && !entry->sockets->isRestoring) StartFlow(*entry, ColorOf(gem));
}

void ZDCWizardLionvTolvek::Sock_sockets_OnRemovedObject(Object* sender, ZDDraggableObject*) {
    SocketWithBarSprite* entry = GetSocketBarBySocket(sender);
    if (!entry) return;
    CloseMouth(mouthCloseSound, Ease::Linear, {this, &ZDCWizardLionvTolvek::DestroySpawnedItems});
    SetBoxColliders(true);
    End(barSpritRoutine);
    StartFlow(*entry, Kit::White);
}

void ZDCWizardLionvTolvek::MouthSocket_OnRemovedObject(Object*, ZDDraggableObject*) {
    CloseMouth(mouthCloseSound, Ease::Linear);
    EndWave();
    End(fadeOutRoutine);
    fadeOutRoutine = StartRoutine(FadeOut());
    closedEyes->SetEnabled(true);
    eyesOpened->color = gemColor = Kit::White;
    Kit::ClearEffect(MouthSparkles());
}

bool ZDCWizardLionvTolvek::SameColorGems() const {
    auto first = std::ranges::find_if(socketEffects, [](const auto& entry) { return entry.sockets->Count() > 0; });
    Color reference = first == socketEffects.end() ? Kit::White : first->Shown();
    return std::ranges::all_of(socketEffects,
                               [&](const auto& entry) { return Kit::IsSameColor(entry.Shown(), reference); });
}

bool ZDCWizardLionvTolvek::IsComplete() const {
    return !socketEffects.empty() && NumberOfGems() == Kit::Count(socketEffects) && SameColorGems();
}

void ZDCWizardLionvTolvek::Succeed(Color color) {
    Log::Info(ColorSpawnerCanSpawn(color) ? "True" : "False", this);
    gemColor = color;
    OpenMouth();
    PlayParticleSystem(color);
    if (HoldsReward()) {
        closedEyes->SetEnabled(false);
        eyesOpened->color = color;
    }
    StartWave();
}

bool ZDCWizardLionvTolvek::ColorSpawnerCanSpawn(const Color& color) const {
    Ref<ZDClickSpawner> spawner = SpawnerFor(color);
    return spawner && spawner->poolTransform &&
           spawner->poolTransform->Owner().Below<ZDDraggableObject>(Inactive::Include);
}

void ZDCWizardLionvTolvek::PlayParticleSystem(const Color& color) {
    char text[80];
    std::snprintf(text, sizeof text, "RGBA(%.3f, %.3f, %.3f, %.3f)", color.r, color.g, color.b, color.a);
    Log::Info(text, this);
    GiveReward(color);
    Kit::PlaySoundAt(*this, successSound);
}

void ZDCWizardLionvTolvek::DestroySpawnedItems() {
    mouthSocket->OnRemovedObject.Remove(this, &ZDCWizardLionvTolvek::MouthSocket_OnRemovedObject);
    DestroyRewards();
    mouthSocket->OnRemovedObject.Add(this, &ZDCWizardLionvTolvek::MouthSocket_OnRemovedObject);
    Kit::StopEffect(MouthSparkles());
}

// ---- colours

void ZDCWizardLionvTolvek::StartFlow(SocketWithBarSprite& entry, Color color) {
    End(entry.routine);
    entry.routine = StartRoutine(ColorFlowForSocket(static_cast<size_t>(&entry - socketEffects.data()), color));
}

Routine ZDCWizardLionvTolvek::ColorFlowForSocket(size_t entry, Color color) {
    std::vector<Ref<SpriteRenderer>> sprites = socketEffects[entry].Sprites();
    std::vector<Color> from;
    for (const Ref<SpriteRenderer>& sprite : sprites) from.push_back(sprite->color);
    for (float t : Kit::Blend(1)) {
        for (size_t i = 0; i < sprites.size(); ++i) sprites[i]->color = Kit::Mix(from[i], color, t);
        co_await NextFrame();
    }
    socketEffects[entry].Paint(color);
    socketEffects[entry].routine = {};
    // Gems that two fingers let go in one frame end their flows together, and must not earn twice.
    if (IsComplete() && !IsMouthOpen()) Succeed(color);
}

Routine ZDCWizardLionvTolvek::FadeOut() {
    std::vector<Color> from;
    for (const SocketWithBarSprite& entry : socketEffects) from.push_back(entry.Shown());
    DestroyGems();
    for (float t : Kit::Blend(1)) {
        for (size_t i = 0; i < from.size(); ++i) socketEffects[i].Paint(Kit::Mix(from[i], Kit::White, t));
        co_await NextFrame();
    }
    fadeOutRoutine = {};
}

void ZDCWizardLionvTolvek::StartWave() {
    End(barSpritRoutine);
    barSpritRoutine = StartRoutine(BarSpriteAnimations());
}

void ZDCWizardLionvTolvek::EndWave() {
    End(barSpritRoutine);
    for (RoutineHandle& pulse : oneByBarSpriteRoutine) End(pulse);
    for (const Ref<SpriteRenderer>& bar : barSprites) bar->color = gemColor;
}

Routine ZDCWizardLionvTolvek::BarSpriteAnimations() {
    for (;;) {
        for (size_t i = 0; i < barSprites.size(); ++i) {
            End(oneByBarSpriteRoutine[i]);
            oneByBarSpriteRoutine[i] = StartRoutine(BarSpriteColorChanger(barSprites[i]));
            co_await Seconds(0.1f);
        }
        co_await NextFrame();
    }
}

Routine ZDCWizardLionvTolvek::BarSpriteColorChanger(Ref<SpriteRenderer> bar) {
    Color bright = gemColor, dark = Kit::WithAlpha(gemColor * 0.5f, 1);
    for (float t : Kit::Blend(0.4f)) {
        bar->color = Kit::Mix(dark, bright, std::abs(2 * t - 1));
        co_await NextFrame();
    }
}

void ZDCWizardLionvTolvek::End(RoutineHandle& routine) { StopRoutine(std::exchange(routine, {})); }

// ---- saves

void ZDCWizardLionvTolvek::ZDSharing_OnBeforeSave() {
    if (fadeOutRoutine) DestroyGems();
    End(fadeOutRoutine);
    if (!IsMouthOpen()) DestroySpawnedItems();
    WizardLionStatue::ZDSharing_OnBeforeSave();
    if (std::ranges::any_of(oneByBarSpriteRoutine, [](RoutineHandle pulse) { return bool(pulse); })) EndWave();
    for (SocketWithBarSprite& entry : socketEffects) {
        End(entry.routine);
        entry.Paint(ColorOf(entry.sockets->FirstChild()));
    }
}

// A complete statue with a shut mouth was saved during its last flow, and still owes the reward.
void ZDCWizardLionvTolvek::GoOnAfterLoad() {
    if (!IsComplete()) return;
    if (!IsMouthOpen()) return Succeed(socketEffects.front().Shown());
    if (HoldsReward()) Kit::PlayEffect(MouthSparkles());
    StartWave();
}

void ZDCWizardLionvTolvek::SocketWithBarSprite::Describe(TypeBuilder<SocketWithBarSprite>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardLionvTolvek+SocketWithBarSprite");
    type.Field("sockets", &SocketWithBarSprite::sockets);
    type.Field("barSprite", &SocketWithBarSprite::barSprite);
    type.Field("flowSprite", &SocketWithBarSprite::flowSprite);
}
template struct Registered<ZDCWizardLionvTolvek::SocketWithBarSprite>;

void ZDCWizardLionvTolvek::Describe(TypeBuilder<ZDCWizardLionvTolvek>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardLionvTolvek");
    type.Base<WizardLionStatue>();
    type.Field("socketEffects", &ZDCWizardLionvTolvek::socketEffects);
    type.Field("mouth", &ZDCWizardLionvTolvek::mouth);
    type.Field("eyesOpened", &ZDCWizardLionvTolvek::eyesOpened);
    type.Field("barSprites", &ZDCWizardLionvTolvek::barSprites);
    type.Field("gemColor", &ZDCWizardLionvTolvek::gemColor);
    type.Field("successSound", &ZDCWizardLionvTolvek::successSound);
    type.Field("mouthCloseSound", &ZDCWizardLionvTolvek::mouthCloseSound);
}
template struct Registered<ZDCWizardLionvTolvek>;
