#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Does nothing. It is known so that an object that carries one loads without complaint.
class IncrementRenderQueue : public Component {
    static void Describe(TypeBuilder<IncrementRenderQueue>& type);
    friend TypeAccess;
};
