#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Names the blueprint that a build for one of the stores adds. Does nothing in the game.
class SetHuaweiKit : public Component {
public:
    Ref<SceneObject> blueprint;

private:
    static void Describe(TypeBuilder<SetHuaweiKit>& type);
    friend TypeAccess;
};
