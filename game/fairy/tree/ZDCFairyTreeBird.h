#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// The bird from a `ZDCFairyTreeEgg`. A tap sends it on a long, winding flight to its exit; a minute later it is back
/// in the egg. Its pictures face right.
class ZDCFairyTreeBird : public ZDInteractive {
public:
    Vec2 minMaxX, minMaxY;  // where it flies, in the world
    Ref<Transform> birdExit;
    Vec2 startPos;
    Ref<ZDEInstantiateParticleSystem> psPos;  // its trail
    Ref<SceneObject> egg, brokenegg;

protected:
    void Start() override { startPos = WorldPosition(); }
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    std::vector<Vec2> GenerateRoad() const;
    Routine FlyAnimation(std::vector<Vec2> positions);
    Routine RestoreEgg();

    static void Describe(TypeBuilder<ZDCFairyTreeBird>& type);
    friend TypeAccess;
};
