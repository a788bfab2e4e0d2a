#include "engine/physics/search/PieceList.h"
#include <algorithm>

namespace engine {

void PieceList::Add(std::span<const Vec2> corners, float radius) {
    std::array<Vec2, Convex::MaxCorners> placed;
    for (size_t i = 0; i < corners.size(); ++i) {
        placed[i] = world.ToWorld({corners[i] + offset, 0});
        if (!(std::abs(placed[i].x) < 1e9f && std::abs(placed[i].y) < 1e9f)) return;
    }
    if (!(radius < 1e9f)) return;
    pieces.push_back(Convex::Around({placed.data(), corners.size()}, std::max(radius, 0.f)));
}

float PieceList::Growth() const { return std::max(world.x.Length(), world.y.Length()); }

}
