#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The wings of a bat that has become a butterfly: pictures that take turns.
class ZDCStairsRooomButterfly : public Component {
public:
    std::vector<Ref<SceneObject>> wingsPosition;
    int index = 0;
    bool stop = false;

    void Fly();
    void StopFly() { stop = true; }

private:
    Routine ButterFlyFly();

    static void Describe(TypeBuilder<ZDCStairsRooomButterfly>& type);
    friend TypeAccess;
};
