#include "game/runtime/utilities/KMeansPredominantColor.h"
#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>
#include "engine/core/Random.h"
#include "engine/render/Texture.h"

namespace KMeansPredominantColor {

static std::vector<size_t> SizesOfClusters(const Clustering& clustering, size_t numClusters) {
    std::vector<size_t> sizes(numClusters);
    for (size_t cluster : clustering) ++sizes[cluster];
    return sizes;
}

std::vector<Color> Compute(const Texture& inputTexture, int numClusters) {
    const int width = inputTexture.Width(), height = inputTexture.Height();
    std::vector<ProcessData> pixels;
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y)
            if (Color color = inputTexture.PixelAt(x, y); color.a > 0.5f) pixels.push_back({x, y, color});
    if (numClusters < 1 || pixels.size() < static_cast<size_t>(numClusters))
        throw std::invalid_argument("too few opaque pixels for so many colours");

    std::vector<Tuple> tuples;
    for (const auto& [x, y, color] : pixels)
        tuples.push_back({color.r, color.g, color.b, double(x) / width, double(y) / height});
    std::vector<Tuple> means = Allocate(static_cast<size_t>(numClusters));
    const Clustering clustering = Cluster(tuples, means.size());
    UpdateMeans(tuples, clustering, means);

    const std::vector<size_t> sizes = SizesOfClusters(clustering, means.size());
    std::vector<size_t> bySize(means.size());
    std::iota(bySize.begin(), bySize.end(), 0);
    std::ranges::stable_sort(bySize, {}, [&](size_t cluster) { return sizes[cluster]; });
    std::vector<Color> colors;
    for (size_t cluster : bySize) {
        const Tuple& mean = means[cluster];
        colors.emplace_back(float(mean[0]), float(mean[1]), float(mean[2]));
    }
    return colors;
}

double ProcessData::Distance(const ProcessData& other) const {
    const Color apart = color - other.color;
    return std::hypot(x - other.x, y - other.y) * std::hypot(apart.r, apart.g, apart.b);
}

Clustering Cluster(const std::vector<Tuple>& rawData, size_t numClusters) {
    const std::vector<Tuple> data = Normalized(rawData);
    Clustering clustering = InitClustering(data.size(), numClusters, 0);
    std::vector<Tuple> means = Allocate(numClusters);
    for (size_t pass = 0; pass < 10 * data.size(); ++pass)
        if (!UpdateMeans(data, clustering, means) || !UpdateClustering(data, clustering, means)) break;
    return clustering;
}

// Each column around 0 and divided by its variance. A column of equal values says nothing and becomes 0.
std::vector<Tuple> Normalized(std::vector<Tuple> rawData) {
    const auto count = static_cast<double>(rawData.size());
    for (size_t column = 0; column < Tuple().size(); ++column) {
        double mean = 0, variance = 0;
        for (const Tuple& tuple : rawData) mean += tuple[column] / count;
        for (const Tuple& tuple : rawData) variance += (tuple[column] - mean) * (tuple[column] - mean) / count;
        for (Tuple& tuple : rawData) tuple[column] = variance > 0 ? (tuple[column] - mean) / variance : 0;
    }
    return rawData;
}

// No group is empty at first, and the same seed always gives the same groups.
Clustering InitClustering(size_t numTuples, size_t numClusters, uint32_t seed) {
    Random random(seed);
    Clustering clustering(numTuples);
    for (size_t i = 0; i < numTuples; ++i)
        clustering[i] = i < numClusters ? i : static_cast<size_t>(random.Below(0, static_cast<int>(numClusters)));
    return clustering;
}

bool UpdateMeans(const std::vector<Tuple>& data, const Clustering& clustering, std::vector<Tuple>& means) {
    const std::vector<size_t> sizes = SizesOfClusters(clustering, means.size());
    if (std::ranges::count(sizes, 0u)) return false;
    means.assign(means.size(), {});
    for (size_t i = 0; i < data.size(); ++i)
        for (size_t column = 0; column < data[i].size(); ++column)
            means[clustering[i]][column] += data[i][column] / static_cast<double>(sizes[clustering[i]]);
    return true;
}

bool UpdateClustering(const std::vector<Tuple>& data, Clustering& clustering, const std::vector<Tuple>& means) {
    Clustering nearest;
    std::vector<double> distances(means.size());
    for (const Tuple& tuple : data) {
        std::ranges::transform(means, distances.begin(), [&](const Tuple& mean) { return Distance(tuple, mean); });
        nearest.push_back(MinIndex(distances));
    }
    if (nearest == clustering || std::ranges::count(SizesOfClusters(nearest, means.size()), 0u)) return false;
    clustering = std::move(nearest);
    return true;
}

std::vector<Tuple> Allocate(size_t numClusters) { return std::vector<Tuple>(numClusters); }

double Distance(const Tuple& tuple, const Tuple& mean) {
    double sum = 0;
    for (size_t column = 0; column < tuple.size(); ++column)
        sum += (tuple[column] - mean[column]) * (tuple[column] - mean[column]);
    return std::sqrt(sum);
}

size_t MinIndex(const std::vector<double>& distances) {
    return static_cast<size_t>(std::ranges::min_element(distances) - distances.begin());
}

}
