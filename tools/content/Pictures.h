#pragma once
#include <map>
#include <string>
#include <vector>
#include "tools/content/Image.h"

/// One picture as the game shows it.
struct Picture {
    std::string name;
    Image image;
    double pivotX, pivotY;  // in pixels from its lower left corner
};

/// All pictures of the game, drawn at their size. Pictures that are seen together share a page:
/// `content/pictures/PAGE/` holds our own drawings, `content/pictures/icons.json` names those from the icon set.
class Pictures {
public:
    static constexpr int PixelsPerUnit = 108;

    /// Mistakes of designers are collected in `mistakes`, one line each.
    Pictures(const std::string& folder, const std::string& iconSet, std::vector<std::string>& mistakes);

    std::map<std::string, std::vector<Picture>> pages;
};
