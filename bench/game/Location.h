#pragma once

/// The game's own locations, as a benchmark plays them. Each process has a folder of its own for what they save.
namespace Location {

constexpr const char* Names[] = {"Home", "1_Castle", "2_Village", "3_Wizard", "4_Fairy"};

void Play(const char* scene);  // on a device that has never played before

}
