#include "game/menus/flying/UISatelliteManager.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "game/core/utilities/FrontEndUtils.h"
#include "game/menus/flying/UISatellite.h"

bool UISatelliteManager::TryGetTarget(const UISatellite* satellite, Ref<Transform>& target) const {
    for (const TargetStruct& entry : targets)
        if (entry.Satellite.Get() == satellite) {
            target = entry.Target;
            return true;
        }
    target = nullptr;
    return false;
}

void UISatelliteManager::SpawnSatellites(UISatellite* blueprint, int amount, Vec3 start, Transform* parentTarget,
                                         float spawnFrequency, float animationDuration) {
    Ref<Transform> target;
    if (!TryGetTarget(blueprint, target)) return;
    if (auto canvas = target->Owner().Above<Canvas>(); canvas && !parentTarget) parentTarget = &canvas->Place();
    SpawnSatellites(blueprint, amount, start, target->WorldPosition(), parentTarget, spawnFrequency, animationDuration);
}

void UISatelliteManager::SpawnSatellites(UISatellite* blueprint, int amount, Vec3 start, Vec3 end,
                                         Transform* parentTarget, float spawnFrequency, float animationDuration) {
    StartRoutine(YSpawn(blueprint, amount, {start, FrontEndUtils::GetInterstitialPosition(start, end), end},
                        parentTarget ? parentTarget : &Place(), spawnFrequency < 0 ? spawnTime : spawnFrequency,
                        animationDuration < 0 ? animationTime : animationDuration));
}

Routine UISatelliteManager::YSpawn(Ref<UISatellite> blueprint, int amount, std::vector<Vec3> path,
                                   Ref<Transform> parent, float frequency, float duration) {
    isSpawning = true;
    for (int i = 0; i < amount && parent; ++i) {
        SceneObject& icon = Copy(blueprint->Owner(), &parent->Owner());
        icon.Place().SetWorldPosition(path.front());
        icon.Place().SetScale({1, 1, 1});
        icon.Get<UISatellite>()->Init(path, duration);
        co_await Seconds(frequency);
    }
    isSpawning = false;
}

void UISatelliteManager::TargetStruct::Describe(TypeBuilder<UISatelliteManager::TargetStruct>& type) {
    type.Name("Game", "UISatelliteManager+TargetStruct");
    type.Field("Satellite", &UISatelliteManager::TargetStruct::Satellite);
    type.Field("Target", &UISatelliteManager::TargetStruct::Target);
}
template struct Registered<UISatelliteManager::TargetStruct>;

void UISatelliteManager::Describe(TypeBuilder<UISatelliteManager>& type) {
    type.Name("Game", "UISatelliteManager");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("targets", &UISatelliteManager::targets);
    type.Field("spawnTime", &UISatelliteManager::spawnTime);
    type.Field("animationTime", &UISatelliteManager::animationTime);
    type.Method("SpawnSatellites", &UISatelliteManager::SpawnFrom);
}
template struct Registered<UISatelliteManager>;
