#pragma once
#include <cstdint>
#include <optional>
#include <vector>

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;

    friend bool operator==(const PixelRect&, const PixelRect&) = default;
};

/// Finds places for small rectangles in a large one. Each takes the corner of a free rectangle, whose rest is cut in
/// two.
class GuillotinePacker {
public:
    /// Which free rectangle is taken: that with the least or the most left over, in area or along a side.
    enum FreeRectChoiceHeuristic : uint8_t {
        RectBestAreaFit,
        RectBestShortSideFit,
        RectBestLongSideFit,
        RectWorstAreaFit,
        RectWorstShortSideFit,
        RectWorstLongSideFit
    };
    /// Which way its rest is cut.
    enum GuillotineSplitHeuristic : int32_t {
        SplitShorterLeftoverAxis,
        SplitLongerLeftoverAxis,
        SplitMinimizeArea,  // keeps the larger piece whole
        SplitMaximizeArea,
        SplitShorterAxis,
        SplitLongerAxis
    };

    std::vector<PixelRect> FreeRectangles;

    GuillotinePacker(int width, int height) : FreeRectangles{{0, 0, width, height}} {}

    /// None when there is no room.
    std::optional<PixelRect> Insert(int width, int height, FreeRectChoiceHeuristic rectChoice = RectBestAreaFit,
                                    GuillotineSplitHeuristic splitMethod = SplitMinimizeArea);

private:
    std::optional<size_t> FindPositionForNewNode(int width, int height, FreeRectChoiceHeuristic rectChoice) const;
    static int ScoreByHeuristic(int width, int height, const PixelRect& free, FreeRectChoiceHeuristic rectChoice);
    void SplitFreeRectByHeuristic(PixelRect free, const PixelRect& placed, GuillotineSplitHeuristic splitMethod);
    void SplitFreeRectAlongAxis(PixelRect free, const PixelRect& placed, bool splitHorizontal);
};
