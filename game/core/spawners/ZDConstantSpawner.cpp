#include "game/core/spawners/ZDConstantSpawner.h"
#include <algorithm>
#include <array>
#include <span>
#include <stdexcept>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/utilities/ZDWaitForSeconds.h"

void ZDConstantSpawner::Wake() {
    ZDSpawnerBase::Wake();
    if (spawnAfterOldDestroyed && poolTransform->Children().size() >= 2)
        throw std::runtime_error(Text() + " Why do i have more childrens in pool(" + poolTransform->Text() +
                                 ") if spawnAfterOldDestroyed is set to true?");
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDConstantSpawner::OnBeforeSave);
    OnHaveItemsAgain.Add(this, &ZDConstantSpawner::HandleItemsAgain);
}

void ZDConstantSpawner::Start() {
    if (spawnTargets.empty()) Log::Error("You must define a spawn target!", &Owner());
    begins = poolTransform && !spawnTargets.empty();
    OnEnabled();
}

Routine ZDConstantSpawner::StartSequence() {
    Prepare();
    co_await NextFrame();
    PutPoolToSleep();
    started = true;
    co_await NextFrame();
    OnEnabled();
}

void ZDConstantSpawner::OnEnabled() {
    bool neverAtOnce = TimeBetweenSpawnsStart == TimeBetweenSpawnsEnd &&
                       (TimeBetweenSpawnsEnd == NoFilling || TimeBetweenSpawnsEnd > LongestPause);
    if (!started) {
        if (begins) StartRoutine(StartSequence());
        return;
    }
    if (neverAtOnce) RestartLoop();
    else StartRoutine(SpawnAtEndOfFrame());
}

Routine ZDConstantSpawner::SpawnAtEndOfFrame() {
    co_await EndOfFrame();
    SpawnAll();
}

void ZDConstantSpawner::SpawnAll() {
    for (size_t left = PoolItems().size(); left > 0 && GetSpawnTarget(); --left)
        if (!GenerateBlueprint(WorldPosition())) break;
    RestartLoop();
}

void ZDConstantSpawner::RestartLoop() {
    StopRoutine(loop);
    loop = StartRoutine(SpawnLoop());
}

void ZDConstantSpawner::HandleItemsAgain(Object*) {
    if (started && Owner().IsActiveInHierarchy()) RestartLoop();
}

static bool HasFinger(Vec2 spot) {
    constexpr float Near = 1;
    return std::ranges::any_of(Fingers::All(), [&](const Finger& finger) {
        Vec2 tip;
        return ZDCameraManager::Instance()->TryGetWorldPosition(finger.id, tip) && (tip - spot).Length() < Near;
    });
}

bool ZDConstantSpawner::IsFree(const Transform& target) const {
    constexpr float Near = 0.3f;
    Ref<ZDSocket> socket = randomSpawnTarget ? nullptr : target.Owner().Get<ZDSocket>();
    const Vec2 spot = target.WorldPosition();
    if ((socket ? socket->IsFull() : !target.Children().empty()) || HasFinger(spot)) return false;
    std::array<Ref<Collider>, 64> hits;
    const int count = Physics::OverlapCircle(spot, Near, LayerMask::Of(PhysicsLayer::L_INTERACTIVE), hits);
    return std::ranges::none_of(std::span(hits).first(static_cast<size_t>(count)), [&](const Ref<Collider>& hit) {
        // What is put there lies on the shelf, and not in the place itself.
        Ref<ZDDraggableObject> thing = hit->Owner().Above<ZDDraggableObject>();
        return thing && !thing->IsWithSomebody() && (thing->WorldPosition() - spot).Length() < Near &&
               !ZDUtilities::IsChildOf(target, *thing) && !ZDUtilities::IsChildOf(*thing, target) &&
               (!thing->IsLoose() || Gives(thing->IdentifierID()));
    });
}

Ref<Transform> ZDConstantSpawner::GetSpawnTarget() {
    if (randomSpawnTarget) {
        std::vector<Ref<Transform>> free;
        for (const Ref<Transform>& target : spawnTargets)
            if (target && IsFree(*target)) free.push_back(target);
        return free.empty() ? nullptr : free[static_cast<size_t>(Chance().Below(0, static_cast<int>(free.size())))];
    }
    int count = static_cast<int>(spawnTargets.size());
    if (lastSpawnIndex >= count) lastSpawnIndex = 0;
    for (; lastSpawnIndex < count; ++lastSpawnIndex) {
        const Ref<Transform>& target = spawnTargets[static_cast<size_t>(lastSpawnIndex)];
        if (target && IsFree(*target)) return target;
    }
    return nullptr;
}

bool ZDConstantSpawner::GenerateNewItem() {
    Ref<Transform> target = GetSpawnTarget();
    return target && GenerateBlueprint(target->WorldPosition());
}

bool ZDConstantSpawner::GenerateBlueprint(Vec2) {
    Ref<Transform> target = GetSpawnTarget();
    Ref<ZDDraggableObject> item = target ? TakeOut(Candidates(randomItem ? 0 : 1), *target, true) : nullptr;
    if (!item) return false;
    if (!randomSpawnTarget) lastSpawnIndex = 0;
    CallOnDraggableSpawned(item);
    if (item && std::find(popupAnimations.begin(), popupAnimations.end(), item) == popupAnimations.end()) {
        popupAnimations.push_back(item);
        StartRoutine(PopupAnimation(item));
    }
    return true;
}

Routine ZDConstantSpawner::PopupAnimation(Ref<ZDDraggableObject> item) {
    constexpr float Side = 0.7071f;  // of a step, which goes along the diagonal
    item->SetScale({});
    for (float goal : {1.2f, 1.f})
        for (float speed = 0; item && !item->isMoving && item->Scale().x != goal;) {
            const float before = item->Scale().x, step = (speed += Clock::FrameTime) * Side;
            const float size = std::clamp(goal, before - step, before + step);
            item->SetScale({size, size});
            co_await NextFrame();
        }
    if (item) item->SetScale({1, 1});  // picked half grown, it would stay so, and fall through the floor
    std::erase(popupAnimations, item);
    if (item) RollingAside::MakeRoomFor(*item);
}

void ZDConstantSpawner::OnBeforeSave() {
    for (const Ref<ZDDraggableObject>& item : std::exchange(popupAnimations, {}))
        if (item) {
            item->ResetTransScaleAndRotationToDefault();
            RollingAside::MakeRoomFor(*item);
        }
}

bool ZDConstantSpawner::ShouldBreakWaiting() { return !poolTransform->Children().empty() && GetSpawnTarget(); }

Routine ZDConstantSpawner::WaitBreakable(float seconds) {
    ZDWaitForSeconds wait(seconds, std::bind(&ZDConstantSpawner::ShouldBreakWaiting, this));
    do co_await NextFrame();
    while (wait.keepWaiting());
}

Routine ZDConstantSpawner::SpawnLoop() {
    for (;;) {
        co_await NextFrame();
        if (poolTransform->Children().empty())
            co_await WaitBreakable(HangTime + static_cast<float>(Chance().Between(10, 19)));
        while (spawnAfterOldDestroyed && spawnTargets.size() == 1 &&
               !ZDPoolManager::Instance()->GetObjectFromChild(lastSpawned, *poolTransform))
            co_await WaitBreakable(HangTime);
        if (PoolItems(1).empty()) co_await WaitBreakable(HangTime);  // what waits elsewhere is taken only after that
        while (Candidates(1).empty()) co_await WaitBreakable(HangTime);
        if (!isBare) co_await Seconds(Chance().Between(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd));
        if (!GenerateBlueprint(WorldPosition())) co_await WaitBreakable(HangTime);
    }
}

void ZDConstantSpawner::Describe(TypeBuilder<ZDConstantSpawner>& type) {
    type.Name("Game", "Zandrel.Core.ZDConstantSpawner");
    type.Base<ZDSpawnerBase>();
    type.Field("spawnTargets", &ZDConstantSpawner::spawnTargets);
    type.Field("randomSpawnTarget", &ZDConstantSpawner::randomSpawnTarget);
    type.Field("lastSpawnIndex", &ZDConstantSpawner::lastSpawnIndex);
    type.Method("GenerateNewItem", &ZDConstantSpawner::GenerateNewItem);
    type.Method("SpawnAll", &ZDConstantSpawner::SpawnAll);
}
template struct Registered<ZDConstantSpawner>;
