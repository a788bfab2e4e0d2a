#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ISensitive;
class ZDDraggableObject;
class ZDSocket;

/// What becomes of a held thing if the finger lets go of it now. This is decided once a frame, in here only: who is
/// told that the thing is held over them, and who gets it, both follow from it.
struct Goal {
    enum class Kind {
        Ground,
        Back,   // it lies again where the finger took it; without a place: on that board
        Place,  // what lies there and leaves no room comes back to the child
        Giver,  // what hands it out takes it back
    };
    Kind kind = Kind::Ground;
    Ref<ISensitive> over;  // is told: what the thing is used on, or else the place
    Ref<ZDSocket> place;
    bool isUsed = false;

    /// `wasUsed`: it has been used on something right there, and pushes nothing out of a hand.
    static Goal At(Vec2 finger, ZDDraggableObject& thing, bool wasUsed);
};
