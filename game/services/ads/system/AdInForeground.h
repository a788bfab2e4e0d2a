#pragma once

/// For as long as one lives, the game takes a pause for the ad that covers it: it neither saves nor leaves the room.
class AdInForeground {
public:
    AdInForeground();
    AdInForeground(const AdInForeground&) = delete;
    ~AdInForeground();

private:
    static inline int count = 0;
};
