#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// How new something is. `RoomAdditions` compares it with that of the saved room, or of the thing as it was saved.
class Edition : public Component {
public:
    int number = 0;

private:
    static void Describe(TypeBuilder<Edition>& type);
    friend TypeAccess;
};
