#include "game/behaviours/spawners/ZDESpawnerContentDisplay.h"
#include <algorithm>
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/spawners/ZDClickSpawner.h"

Ref<ZDClickSpawner> ZDESpawnerContentDisplay::Spawner() {
    if (!spawner) Fill(spawner);
    return spawner;
}
void ZDESpawnerContentDisplay::SetSpawner(ZDClickSpawner* value) { spawner = value; }

void ZDESpawnerContentDisplay::Start() {
    started = true;
    if (!HasAll()) return SetEnabled(false);
    StartRoutine(FirstRefresh());
}

bool ZDESpawnerContentDisplay::HasAll() {
    auto report = [this](const std::string& text) {
        Transform* parent = Place().Parent();
        Log::Error(err1 + text + (parent ? parent->Owner().name : "") + "/" + Owner().name + err2, this);
        return false;
    };
    if (!Spawner()) return report("ZDESpawnerContentDisplay needs a Spawner extension to operate on ");
    spawner->OnDraggableSpawned.Add(this, &ZDESpawnerContentDisplay::HandleSpawned);
    spawner->OnDraggableAdded.Add(this, &ZDESpawnerContentDisplay::HandleAdded);
    return stateObjectsParent || report("stateObjectsParent is null in ZDESpawnerContentDisplay on ");
}

Routine ZDESpawnerContentDisplay::FirstRefresh() {
    co_await NextFrame();
    if (spawner) spawner->canSpawn = true;
    Refresh();
}

void ZDESpawnerContentDisplay::OnEnabled() {
    if (started) Refresh();
}

void ZDESpawnerContentDisplay::HandleSpawned(Object*, ZDDraggableObject*) { Refresh(); }

void ZDESpawnerContentDisplay::HandleAdded(Object*, ZDBehaviour*) {
    delays.push_back(Clock::Now() + delay);
    CallLater(&ZDESpawnerContentDisplay::Refresh, delay + 0.1f);
}

int ZDESpawnerContentDisplay::Waiting() {
    std::erase_if(delays, [](double until) { return Clock::Reached(until); });
    return static_cast<int>(delays.size());
}

void ZDESpawnerContentDisplay::Refresh() {
    if (!stateObjectsParent || !Spawner()) return;
    int available = spawner->AvailItemsCount() - Waiting();
    spawner->canSpawn = available > 0;
    if (spawner->itemsLeft != ZDClickSpawner::Unlimited) available = std::min<int>(spawner->itemsLeft, available);

    const auto& levels = stateObjectsParent->Children();
    int all = static_cast<int>(spawner->blueprintsToSpawn.size()), count = static_cast<int>(levels.size());
    float part = all == 0 ? 0 : std::clamp(static_cast<float>(available) / static_cast<float>(all), 0.f, 1.f);
    int level = static_cast<int>(std::ceil(part * static_cast<float>(count))) - 1;
    for (int i = 0; i < count; ++i)
        levels[static_cast<size_t>(i)]->Owner().SetActive(useIncremental ? i <= level : i == level);
    if (emptyState) emptyState->Owner().SetActive(level < 0);
}

void ZDESpawnerContentDisplay::Describe(TypeBuilder<ZDESpawnerContentDisplay>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESpawnerContentDisplay");
    type.Base<ZDBehaviour>();
    type.Field("stateObjectsParent", &ZDESpawnerContentDisplay::stateObjectsParent);
    type.Field("emptyState", &ZDESpawnerContentDisplay::emptyState);
    type.Field("useIncremental", &ZDESpawnerContentDisplay::useIncremental);
    type.Field("delay", &ZDESpawnerContentDisplay::delay);
    type.Method("Refresh", &ZDESpawnerContentDisplay::Refresh);
}
template struct Registered<ZDESpawnerContentDisplay>;
