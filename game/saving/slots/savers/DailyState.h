#pragma once
#include "game/core/Engine.h"

/// How far a child has come with the daily rewards.
struct DailyState {
    int32_t CurrentDay = 0;      // gifts collected, 0 to 7
    int32_t CurrentYearDay = 0;  // of the last one; -1 for never

    static void Describe(TypeBuilder<DailyState>& type);
};
