#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDRoom;

/// The floor belongs to the room's drawing, not to what a child has changed: a room that was saved before its floor was
/// drawn anew gets the new one.
class RoomFloor : public ZDBehaviour {
protected:
    void Wake() override;

private:
    std::vector<std::vector<Vec2>> area;
    std::vector<Vec2> line;

    void LayAgain(ZDRoom* room);

    static void Describe(TypeBuilder<RoomFloor>& type);
    friend TypeAccess;
};
