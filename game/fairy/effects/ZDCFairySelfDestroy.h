#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Removes its object 0.6 s after it has appeared.
class ZDCFairySelfDestroy : public Component {
protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDCFairySelfDestroy>& type);
    friend TypeAccess;
};
