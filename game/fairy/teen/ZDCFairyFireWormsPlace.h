#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/TapLock.h"

/// Where the fire worms rest. A tap lets them all out, each on a winding road of its own that leads back home.
/// A tap on a flying worm catches it. It stands outside a room's saved part.
class ZDCFairyFireWormsPlace : public ZDInteractive {
public:
    std::vector<Ref<SceneObject>> bugs;          // clickable, and inactive at rest
    std::vector<Ref<ParticleSystem>> particles;  // one for each: the burst when it is caught
    Ref<Transform> archon;                       // the ornament that swings when they leave
    Vec2 minMaxX, minMaxY;                       // where they fly, in the world
    std::vector<Vec2> roadList;                  // stored only

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::TapLock lock;

    void Go_OnPointerDown(Object* sender, Vec2 position);
    int GetObjectClicked(const Object* sender) const;  // -1 when it is no worm
    std::vector<Vec2> GenerateRoad(const SceneObject& go) const;
    Routine FlyAnimation(Ref<SceneObject> go, std::vector<Vec2> positions);

    static void Describe(TypeBuilder<ZDCFairyFireWormsPlace>& type);
    friend TypeAccess;
};
