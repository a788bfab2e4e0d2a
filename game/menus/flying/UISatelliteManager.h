#pragma once
#include <vector>
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class UISatellite;

/// Sends a stream of icons to the interface element that receives their kind. It only moves pictures.
class UISatelliteManager : public Component {
public:
    struct TargetStruct {
        Ref<UISatellite> Satellite;  // a blueprint
        Ref<Transform> Target;

        static void Describe(TypeBuilder<TargetStruct>& type);
    };

    static inline Ref<UISatelliteManager> Instance;

    std::vector<TargetStruct> targets;
    float spawnTime = 0.1f;   // between two icons
    float animationTime = 1;  // of one flight

    bool IsSpawning() const { return isSpawning; }
    bool TryGetTarget(const UISatellite* satellite, Ref<Transform>& target) const;

    /// To the blueprint's target; nothing without one. With no parent the icons fly on the target's canvas. Negative
    /// times are those of the manager.
    void SpawnSatellites(UISatellite* blueprint, int amount, Vec3 start, Transform* parentTarget = nullptr,
                         float spawnFrequency = -1, float animationDuration = -1);
    void SpawnSatellites(UISatellite* blueprint, int amount, Vec3 start, Vec3 end, Transform* parentTarget,
                         float spawnFrequency, float animationDuration);

protected:
    void Start() override { Instance = this; }
    void OnFocus(bool) override { Instance = this; }

private:
    bool isSpawning = false;

    void SpawnFrom(UISatellite* blueprint, int amount, Vec3 start) { SpawnSatellites(blueprint, amount, start); }
    Routine YSpawn(Ref<UISatellite> blueprint, int amount, std::vector<Vec3> path, Ref<Transform> parent,
                   float frequency, float duration);

    static void Describe(TypeBuilder<UISatelliteManager>& type);
    friend TypeAccess;
};
