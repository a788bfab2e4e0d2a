#include "game/services/remote/ABTestingHelper.h"
#include <random>
#include "engine/core/Random.h"
#include "engine/device/Settings.h"
#include "game/core/Engine.h"

float ABTestingHelper::UserValue() {
    constexpr const char* Key = "UserGroup";
    if (userValue) return *userValue;
    if (Settings::Has(Key)) return *(userValue = Settings::GetFloat(Key));
    // Not from the game's generator: with one seed, a first run has to play like any other.
    userValue = Random(std::random_device()()).Value();
    Settings::Set(Key, *userValue);
    return *userValue;
}
