#pragma once
#include "engine/core/Tracked.h"
#include "game/core/Engine.h"

/// For as long as one lives, the game takes a pause for the ad that covers it: it does not leave the room. It is saved
/// only then, because a network may have no ad after all, and a save takes things out of a child's hands.
class AdInForeground : public Tracked {
public:
    AdInForeground();
    ~AdInForeground() override;

    static bool IsUp() { return count > 0; }

private:
    static inline int count = 0;  // two fingers can ask for two ads

    void Cover(bool& stopNextCallbacks);
};
