#pragma once
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDGameManager;

/// For as long as it lives, the game takes a pause for the ad that covers it: it neither saves nor leaves the room.
class AdInForeground {
public:
    AdInForeground();
    AdInForeground(const AdInForeground&) = delete;
    ~AdInForeground();

private:
    Ref<ZDGameManager> game;
};
