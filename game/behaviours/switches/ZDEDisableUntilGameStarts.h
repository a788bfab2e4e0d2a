#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Keeps objects inactive while the game loads, until a frame after it has started.
class ZDEDisableUntilGameStarts : public Component {
public:
    std::vector<Ref<SceneObject>> targets;

protected:
    void Wake() override;
    void Start() override;

private:
    Routine YShowWhenStarted();

    static void Describe(TypeBuilder<ZDEDisableUntilGameStarts>& type);
    friend TypeAccess;
};
