#pragma once

/// The rating window of the other mobile platform, where the game asks for none.
class iOSNativeRating {
public:
    static bool CanShowRatingWindow() { return false; }
    static void RequestRatingWindow() {}
};
