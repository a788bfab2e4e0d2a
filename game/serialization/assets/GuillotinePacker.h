#pragma once
#include <optional>
#include <vector>

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;

    friend bool operator==(const PixelRect&, const PixelRect&) = default;
};

/// Finds places for small rectangles in a large one. What is left of a free rectangle is cut in two in the way
/// that keeps the larger piece whole.
class GuillotinePacker {
public:
    std::vector<PixelRect> FreeRectangles;

    GuillotinePacker(int width, int height) : FreeRectangles{{0, 0, width, height}} {}

    std::optional<PixelRect> Insert(int width, int height);  // none when there is no room
};
