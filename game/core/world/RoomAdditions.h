#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDRoom;

/// Brings what has come to a room since a child saved it: whatever stands directly among the saved things with an
/// `Edition` above the one that the save is of. It comes once, and then is the child's like all else.
class RoomAdditions : public ZDBehaviour {
protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    int today = 0;
    std::vector<Ref<SceneObject>>
        likenesses;  // as built, in no scene: the room as built goes before the saved one comes

    void BringIn(ZDRoom* room);

    static void Describe(TypeBuilder<RoomAdditions>& type);
    friend TypeAccess;
};
