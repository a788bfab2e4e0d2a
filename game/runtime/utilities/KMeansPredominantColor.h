#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/Engine.h"

namespace KMeansPredominantColor {
/// The main colours of a readable picture, the one that covers most last.
std::vector<Color> Compute(const Texture& inputTexture, int numClusters);
}
