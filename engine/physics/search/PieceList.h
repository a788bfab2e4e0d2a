#pragma once
#include <span>
#include <vector>
#include "engine/physics/search/Convex.h"
#include "engine/scene/Matrix.h"

namespace engine {

/// Takes the parts of a collider's shape as the collider sees them, and keeps them as they lie in the world.
class PieceList {
public:
    PieceList(std::vector<Convex>& pieces, const Matrix& world, Vec2 offset)
        : pieces(pieces), world(world), offset(offset) {
        pieces.clear();
    }

    /// At most 8 corners of a convex outline. What is not finite is left out. The radius counts in the world.
    void Add(std::span<const Vec2> corners, float radius);
    float Growth() const;  // of what is round: the larger scale of x and y

private:
    std::vector<Convex>& pieces;
    const Matrix& world;
    Vec2 offset;
};

}
