#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Has no effect. It lets scenes load that carry it: their objects behave as without it.
class Engine2018ComponentsFixer : public Component {
private:
    static void Describe(TypeBuilder<Engine2018ComponentsFixer>& type);
    friend TypeAccess;
};
