#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// How new something is. `RoomAdditions` compares a thing's with that of the room.
class Edition : public Component {
public:
    int number = 0;

private:
    static void Describe(TypeBuilder<Edition>& type);
    friend TypeAccess;
};
