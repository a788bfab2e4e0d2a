#include "game/serialization/assets/GuillotinePacker.h"
#include <climits>

std::optional<PixelRect> GuillotinePacker::Insert(int width, int height) {
    size_t best = FreeRectangles.size();
    int bestLoss = INT_MAX;
    for (size_t i = 0; i < FreeRectangles.size(); ++i) {
        const PixelRect& free = FreeRectangles[i];
        int loss = free.width * free.height - width * height;
        if (free.width < width || free.height < height || loss >= bestLoss) continue;
        best = i;
        bestLoss = loss;
        if (loss == 0) break;
    }
    if (best == FreeRectangles.size()) return {};

    PixelRect free = FreeRectangles[best], placed{free.x, free.y, width, height};
    int restWidth = free.width - width, restHeight = free.height - height;
    bool isUpperWide = width * restHeight > restWidth * height;
    PixelRect upper{free.x, free.y + height, isUpperWide ? free.width : width, restHeight};
    PixelRect side{free.x + width, free.y, restWidth, isUpperWide ? height : free.height};
    for (const PixelRect& rest : {upper, side})
        if (rest.width > 0 && rest.height > 0) FreeRectangles.push_back(rest);
    FreeRectangles.erase(FreeRectangles.begin() + static_cast<ptrdiff_t>(best));
    return placed;
}
