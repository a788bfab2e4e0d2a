#include "game/fairy/runes/ZDCFairyRunicRoomGemSystem.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/ColliderLock.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Children.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

namespace {
constexpr int GemsToBreakWall = 5;

bool IsRightGem(const ZDSocket& slot, const ZDDraggableObject* gem) {
    return gem && gem->Owner().name == slot.Owner().name;
}

// The right one glows, and no other one pushes it out.
bool HasNoRightGem(ZDSocket* slot, ZDDraggableObject*) { return !IsRightGem(*slot, slot->FirstChild()); }

Ref<ZDEInstantiateParticleSystem> GlowOf(const ZDSocket& slot) {
    return slot.Owner().Below<ZDEInstantiateParticleSystem>();
}

void LightRune(const ZDSocket& slot, bool lit) {
    if (Ref<SceneObject> rune = Kit::ChildAt(slot.Owner(), 1)) Kit::Enable(rune->Get<SpriteRenderer>(), lit);
}

ColliderLock LockGem(const ZDSocket& slot) {
    Ref<ZDDraggableObject> gem = slot.FirstChild();
    if (!gem) return {};
    if (auto animation = slot.Owner().Below<ZDEObjectAnimation>()) animation->PlayTheAnimation();
    return gem->Owner().Get<BoxCollider>()->Lock();
}

// Older games have kept the gems of a broken wall locked.
void UnlockGem(const ZDSocket& slot) {
    if (auto gem = slot.Owner().Below<ZDDraggableObject>()) Kit::Enable(gem->Owner().Get<BoxCollider>());
}

bool HoldsFrozenDoll(const ZDSocket* ice) {
    return ice && ice->Owner().Below<ZDECharacterController>(Inactive::Include);
}

void Thaw(ZDSocket* ice, const Transform* spawnPoint) {
    if (!ice) return;
    ice->SetActive(true);
    if (spawnPoint) ice->Place().SetWorldPosition(spawnPoint->WorldPosition());
    if (auto doll = ice->Owner().Below<ZDECharacterController>()) doll->addToMenu = true;
}
}

void ZDCFairyRunicRoomGemSystem::Start() {
    std::erase(sockets, Ref<ZDSocket>());
    for (const Ref<ZDSocket>& slot : sockets) {
        LightRune(*slot, false);
        if (gateBroken) UnlockGem(*slot);
        slot->CanReceive.Add(&HasNoRightGem);
        slot->OnReceivedObject.Add(this, &ZDCFairyRunicRoomGemSystem::Socket_OnReceivedObject);
        slot->OnRemovedObject.Add(this, &ZDCFairyRunicRoomGemSystem::Socket_OnRemovedObject);
    }
    if (iceQueen) iceQueen->OnRemovedObject.Add(this, &ZDCFairyRunicRoomGemSystem::IceQueen_OnRemovedObject);
    if (iceKing) iceKing->OnRemovedObject.Add(this, &ZDCFairyRunicRoomGemSystem::IceKing_OnRemovedObject);
    if (gateBroken) Kit::Hide(iceWall);
    CheckRestoredGems();
}

int ZDCFairyRunicRoomGemSystem::CorrectlyPlacedGems() const {
    return static_cast<int>(std::ranges::count_if(
        sockets, [](const Ref<ZDSocket>& slot) { return slot && IsRightGem(*slot, slot->FirstChild()); }));
}

bool ZDCFairyRunicRoomGemSystem::IsReadyToBreak() const {
    return CorrectlyPlacedGems() >= GemsToBreakWall && !gateBroken && !isBreaking;
}

void ZDCFairyRunicRoomGemSystem::CheckRestoredGems() {
    if (IsReadyToBreak() && HoldsFrozenDoll(iceQueen) && HoldsFrozenDoll(iceKing))
        StartRoutine(DisableTriggerAndShatter());
}

void ZDCFairyRunicRoomGemSystem::Socket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable) {
    auto& slot = dynamic_cast<ZDSocket&>(*sender);
    if (!IsRightGem(slot, draggable)) {
        if (!slot.isRestoring) ac2.Play(*this, sound2);
        return;
    }
    if (!gateBroken) Kit::PlayEffect(GlowOf(slot));
    if (slot.isRestoring) return CheckRestoredGems();

    ac1.Play(*this, sound1);
    Log::Info("put a gem");
    if (!IsReadyToBreak()) return;
    StartRoutine(DisableTriggerAndShatter());
    ac3.Play(*this, sound3);
    Log::Info("played IEnuemrator");
}

void ZDCFairyRunicRoomGemSystem::Socket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable) {
    auto& slot = dynamic_cast<ZDSocket&>(*sender);
    if (IsRightGem(slot, draggable)) Kit::StopEffect(GlowOf(slot));
}

// Nobody goes back into the ice.
void ZDCFairyRunicRoomGemSystem::IceQueen_OnRemovedObject(Object*, ZDDraggableObject*) { iceQueen->SetCollider(false); }
void ZDCFairyRunicRoomGemSystem::IceKing_OnRemovedObject(Object*, ZDDraggableObject*) { iceKing->SetCollider(false); }

Routine ZDCFairyRunicRoomGemSystem::DisableTriggerAndShatter() {
    isBreaking = true;
    std::vector<ColliderLock> locks;
    for (const Ref<ZDSocket>& slot : sockets) locks.push_back(LockGem(*slot));
    for (const auto& effect : psystems) Kit::PlayEffect(effect);
    co_await Seconds(0.15f);
    for (Ref<ZDSocket> slot : sockets) {
        co_await Seconds(0.1f);
        LightRune(*slot, true);
    }
    co_await Seconds(0.55f);
    Shatter();
    locks.clear();
    co_await Seconds(6);
    Kit::Hide(iceWall);
}

void ZDCFairyRunicRoomGemSystem::Shatter() {
    for (const auto& effect : psystems) Kit::StopEffect(effect);
    for (const Ref<ZDSocket>& slot : sockets) {
        Kit::StopEffect(GlowOf(*slot));
        LightRune(*slot, false);
    }
    if (auto breaking = iceWall ? iceWall->Get<ZDEObjectAnimation>() : nullptr) breaking->PlayTheAnimation();
    Kit::PlayEffect(blastEffect);
    Thaw(iceKing, spawnPointKing);
    Thaw(iceQueen, spawnPointQueen);
    gateBroken = true;
    Joys::Celebrate(WorldPosition());
}

void ZDCFairyRunicRoomGemSystem::Describe(TypeBuilder<ZDCFairyRunicRoomGemSystem>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRunicRoomGemSystem");
    type.Base<ZDResponse>();
    type.Field("sockets", &ZDCFairyRunicRoomGemSystem::sockets);
    type.Field("psystems", &ZDCFairyRunicRoomGemSystem::psystems);
    type.Field("blastEffect", &ZDCFairyRunicRoomGemSystem::blastEffect);
    type.WorkedOut("correctlyPlacedGems", &ZDCFairyRunicRoomGemSystem::CorrectlyPlacedGems);
    type.Field("spawnPointQueen", &ZDCFairyRunicRoomGemSystem::spawnPointQueen);
    type.Field("spawnPointKing", &ZDCFairyRunicRoomGemSystem::spawnPointKing);
    type.Field("iceWall", &ZDCFairyRunicRoomGemSystem::iceWall);
    type.Field("iceQueen", &ZDCFairyRunicRoomGemSystem::iceQueen);
    type.Field("iceKing", &ZDCFairyRunicRoomGemSystem::iceKing);
    type.Field("sound1", &ZDCFairyRunicRoomGemSystem::sound1);
    type.Field("sound2", &ZDCFairyRunicRoomGemSystem::sound2);
    type.Field("sound3", &ZDCFairyRunicRoomGemSystem::sound3);
    type.Field("gateBroken", &ZDCFairyRunicRoomGemSystem::gateBroken);
}
template struct Registered<ZDCFairyRunicRoomGemSystem>;
