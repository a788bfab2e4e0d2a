#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Marks what designers need in a scene and no save may hold. References to it are saved as none.
class ResourcesContainerTarget : public Component {
public:
    ResourcesContainerTarget();

private:
    static void Describe(TypeBuilder<ResourcesContainerTarget>& type);
    friend TypeAccess;
};
