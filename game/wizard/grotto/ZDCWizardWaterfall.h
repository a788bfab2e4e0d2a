#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// The frames of a waterfall, which the wall changer starts and stops.
class ZDCWizardWaterfall : public ZDBehaviour {
public:
    std::vector<Ref<SceneObject>> sprites;

    void SetRunning(bool isRunning);

private:
    bool move = false;

    Routine AnimateWater();

    static void Describe(TypeBuilder<ZDCWizardWaterfall>& type);
    friend TypeAccess;
};
