#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Lowers the ceiling that stops rising balloons to below the banner.
class BalloonTopColliderBehaviours : public Component {
public:
    float positionWithAds = 0;  // a height in the world
    std::vector<Ref<SceneObject>> balloonBlock;

    void SetPosition(float y);

protected:
    void Start() override { SetPosition(positionWithAds); }

private:
    static void Describe(TypeBuilder<BalloonTopColliderBehaviours>& type);
    friend TypeAccess;
};
