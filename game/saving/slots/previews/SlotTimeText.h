#pragma once
#include <string>
#include "engine/core/Date.h"

/// `Date::Text` as the player's language writes it: the texts hold its own form of each pattern, and its months.
std::string SlotTimeText(engine::Date date, std::string pattern);
