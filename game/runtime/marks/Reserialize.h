#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Marks an object for the designers' tools to write anew. Does nothing in the game.
class Reserialize : public Component {
    static void Describe(TypeBuilder<Reserialize>& type);
    friend TypeAccess;
};
