#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ShareFolder;

/// A room whose file is damaged or gone stands as it is built. What the child had carried out of it is not there again.
/// What lay in it and was built elsewhere is nowhere any more, and comes back to where it began: at once, or at the
/// next start of the place that it is from.
class LostRooms {
public:
    using Rooms = std::vector<Ref<SceneObject>>;

    explicit LostRooms(ShareFolder& folder) : folder(folder) {}
    ~LostRooms();

    bool areAny = false;  // at this start

    void KeepMissing(const Rooms& saved);  // before the saved rooms take the place of the built ones
    void RemoveDoubles(const Rooms& saved);
    void BringBack();  // once everybody is there

private:
    ShareFolder& folder;
    Rooms missing;  // likenesses of what is built in a room, and in no saved one
};
