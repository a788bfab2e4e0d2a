#pragma once
#include <string>
#include "tools/content/Image.h"

/// Drawings as SVG text.
namespace Svg {
struct Area {
    double x, y, width, height;
};

Area AreaOf(const std::string& svg);  // its width and height attributes, in pixels
/// The part `area` of the drawing, stretched to the given size whatever its proportions.
Image Draw(const std::string& svg, const Area& area, int width, int height);
}
