#pragma once
#include <string>
#include <vector>
#include "tools/content/Image.h"

class IconSet;
struct PictureSource;

/// One picture as the game shows it.
struct Picture {
    static constexpr int PixelsPerUnit = 108;
    static constexpr int LargestSide = 4094;  // a page adds a rim, and every phone can show 4096 pixels

    std::string name;
    Image image;
    double pivotX, pivotY;  // in pixels from its lower left corner
};

/// Throws when some cannot be drawn, with a line for each of them.
std::vector<Picture> DrawPictures(const std::vector<const PictureSource*>& sources, const IconSet& icons);
