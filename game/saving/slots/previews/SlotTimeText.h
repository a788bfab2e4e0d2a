#pragma once
#include <string>
#include "engine/core/Date.h"

/// `Date::Text` with the month names and the date separator of the player's language.
std::string SlotTimeText(engine::Date date, std::string pattern);
