#pragma once
#include <string>

/// What the game takes from the desktop that it runs on, and shows to it.
namespace Desktop {
std::string Language();  // by its English name; English when the desktop's is none that a phone reports
void DressWindow();      // with the game's title and icon
}
