#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/Engine.h"

/// Finds the main colours of a picture: its opaque pixels are grouped by colour and place.
namespace KMeansPredominantColor {

/// The average colour of each group, the one that covers most last. The picture has to be readable.
std::vector<Color> Compute(const Texture& inputTexture, int numClusters);

struct ProcessData {  // a pixel
    int x = 0, y = 0;
    Color color;

    double Distance(const ProcessData& other) const;  // that of the places times that of the colours
};

// The steps, for data of your own. A clustering has the number of its group for each tuple.
using Tuple = std::array<double, 5>;  // of a pixel: red, green, blue and place
using Clustering = std::vector<size_t>;

Clustering Cluster(const std::vector<Tuple>& rawData, size_t numClusters);
std::vector<Tuple> Normalized(std::vector<Tuple> rawData);
Clustering InitClustering(size_t numTuples, size_t numClusters, uint32_t seed);
// Both change nothing and answer false when a group is empty, or would be; the second also when no tuple moves.
bool UpdateMeans(const std::vector<Tuple>& data, const Clustering& clustering, std::vector<Tuple>& means);
bool UpdateClustering(const std::vector<Tuple>& data, Clustering& clustering, const std::vector<Tuple>& means);
std::vector<Tuple> Allocate(size_t numClusters);  // means, all 0
double Distance(const Tuple& tuple, const Tuple& mean);
size_t MinIndex(const std::vector<double>& distances);  // the first of equal ones

}
