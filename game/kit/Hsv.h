#pragma once
#include <string_view>
#include "engine/core/math/Color.h"
#include "game/core/Engine.h"

// Hues are shares of the colour circle: 0 is red, 1/3 green, 2/3 blue.
namespace Kit {
float HueOf(const Color& color);  // 0 for white, grey and black
/// "red", "yellow", "green", "blue" or "purple", as potions and gems have them. Empty for a colour between those.
std::string_view NameOfHue(const Color& color);
Color FromHsv(float hue, float saturation, float value);  // opaque; a value above 1 brightens
}
