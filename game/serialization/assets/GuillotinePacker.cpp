#include "game/serialization/assets/GuillotinePacker.h"
#include <algorithm>
#include <climits>

std::optional<PixelRect> GuillotinePacker::Insert(int width, int height, FreeRectChoiceHeuristic rectChoice,
                                                  GuillotineSplitHeuristic splitMethod) {
    std::optional<size_t> index = FindPositionForNewNode(width, height, rectChoice);
    if (!index) return {};
    PixelRect free = FreeRectangles[*index], placed{free.x, free.y, width, height};
    SplitFreeRectByHeuristic(free, placed, splitMethod);
    FreeRectangles.erase(FreeRectangles.begin() + static_cast<ptrdiff_t>(*index));
    return placed;
}

std::optional<size_t> GuillotinePacker::FindPositionForNewNode(int width, int height,
                                                               FreeRectChoiceHeuristic rectChoice) const {
    std::optional<size_t> best;
    int bestScore = INT_MAX;
    for (size_t i = 0; i < FreeRectangles.size(); ++i) {
        const PixelRect& free = FreeRectangles[i];
        if (free.width == width && free.height == height) return i;
        if (free.width < width || free.height < height) continue;
        if (int score = ScoreByHeuristic(width, height, free, rectChoice); score < bestScore) {
            best = i;
            bestScore = score;
        }
    }
    return best;
}

/// The lowest wins.
int GuillotinePacker::ScoreByHeuristic(int width, int height, const PixelRect& free,
                                       FreeRectChoiceHeuristic rectChoice) {
    const int area = free.width * free.height - width * height;
    const auto [shortSide, longSide] = std::minmax({free.width - width, free.height - height});
    switch (rectChoice) {
    case RectBestAreaFit: return area;
    case RectBestShortSideFit: return shortSide;
    case RectBestLongSideFit: return longSide;
    case RectWorstAreaFit: return -area;
    case RectWorstShortSideFit: return -shortSide;
    case RectWorstLongSideFit: return -longSide;
    }
    return INT_MAX;
}

void GuillotinePacker::SplitFreeRectByHeuristic(PixelRect free, const PixelRect& placed,
                                                GuillotineSplitHeuristic splitMethod) {
    const int restWidth = free.width - placed.width, restHeight = free.height - placed.height;
    bool horizontal = true;
    switch (splitMethod) {
    case SplitShorterLeftoverAxis: horizontal = restWidth <= restHeight; break;
    case SplitLongerLeftoverAxis: horizontal = restWidth > restHeight; break;
    case SplitMinimizeArea: horizontal = placed.width * restHeight > restWidth * placed.height; break;
    case SplitMaximizeArea: horizontal = placed.width * restHeight <= restWidth * placed.height; break;
    case SplitShorterAxis: horizontal = free.width <= free.height; break;
    case SplitLongerAxis: horizontal = free.width > free.height; break;
    }
    SplitFreeRectAlongAxis(free, placed, horizontal);
}

void GuillotinePacker::SplitFreeRectAlongAxis(PixelRect free, const PixelRect& placed, bool splitHorizontal) {
    PixelRect upper{free.x, free.y + placed.height, splitHorizontal ? free.width : placed.width,
                    free.height - placed.height};
    PixelRect side{free.x + placed.width, free.y, free.width - placed.width,
                   splitHorizontal ? placed.height : free.height};
    for (const PixelRect& rest : {upper, side})
        if (rest.width > 0 && rest.height > 0) FreeRectangles.push_back(rest);
}
