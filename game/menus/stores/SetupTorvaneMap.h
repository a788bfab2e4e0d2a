#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class TorvaneButton;

/// Only names a scene's button for the sibling app.
class SetupTorvaneMap : public Component {
public:
    Ref<TorvaneButton> setupTorvaneMap;

private:
    static void Describe(TypeBuilder<SetupTorvaneMap>& type);
    friend TypeAccess;
};
