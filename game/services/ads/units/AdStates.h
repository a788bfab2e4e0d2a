#pragma once
#include <cstdint>

enum class AdLoadState : int32_t {
    None,  // also after a shown ad was used up, or when the network had nothing to offer
    Loading,
    Loaded,
    FailedToLoad,
    LoadCanceled
};
const char* NameOf(AdLoadState state);

/// How far one show of a full-screen ad has come. Only the drivers look at it.
enum class AdShowState : int32_t {
    Shown,    // to its end
    Waiting,  // ready for the next show
    Opening,
    Showing,
    Closed,  // before its end
    FailedToShow
};

enum class BannerPosition : int32_t { TOP = 1, BOTTOM = 2 };
