#pragma once

/// For as long as one lives, the game takes a pause for the ad that covers it: it neither saves nor leaves the room.
class AdInForeground {
public:
    AdInForeground();
    AdInForeground(const AdInForeground&) = delete;
    ~AdInForeground();

    static bool IsUp() { return count > 0; }

private:
    static inline int count = 0;  // two fingers can ask for two ads
};
