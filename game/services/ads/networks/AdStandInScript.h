#pragma once
#include <string>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// How the stand-in of one network behaves.
class AdStandInScript : public Asset {
public:
    std::string caption;  // written on its ads
    bool starts = true;
    bool loadsFilmsByItself = false;
    float after = 0.5f;  // seconds until it answers a load
    float filmSeconds = 5;
    /// For each kind of ad: fills, empty, fails (to load), silent, failsToShow or neverEnds.
    std::string rewarded = "fills", interstitial = "empty", banner = "empty";

private:
    static void Describe(TypeBuilder<AdStandInScript>& type);
    friend TypeAccess;
};
