#include "game/runtime/utilities/KMeansPredominantColor.h"
#include <algorithm>
#include <array>
#include <stdexcept>
#include "engine/core/Random.h"
#include "engine/core/math/Color.h"
#include "engine/render/Texture.h"

namespace {
using Tuple = std::array<double, 5>;  // red, green, blue, place in the picture
using Clustering = std::vector<int>;

// Each column around 0 and divided by its variance. A column of equal values says nothing and becomes 0.
void Normalize(std::vector<Tuple>& tuples) {
    double count = static_cast<double>(tuples.size());
    for (size_t column = 0; column < 5; ++column) {
        double mean = 0, variance = 0;
        for (const Tuple& tuple : tuples) mean += tuple[column] / count;
        for (const Tuple& tuple : tuples) variance += (tuple[column] - mean) * (tuple[column] - mean) / count;
        for (Tuple& tuple : tuples) tuple[column] = variance > 0 ? (tuple[column] - mean) / variance : 0;
    }
}

std::vector<int> SizesOf(const Clustering& clustering, size_t clusters) {
    std::vector<int> sizes(clusters);
    for (int cluster : clustering) ++sizes[static_cast<size_t>(cluster)];
    return sizes;
}

bool HasEmpty(const Clustering& clustering, size_t clusters) {
    std::vector<int> sizes = SizesOf(clustering, clusters);
    return std::find(sizes.begin(), sizes.end(), 0) != sizes.end();
}

std::vector<Tuple> MeansOf(const std::vector<Tuple>& data, const Clustering& clustering, size_t clusters) {
    std::vector<Tuple> means(clusters);
    std::vector<int> sizes = SizesOf(clustering, clusters);
    for (size_t i = 0; i < data.size(); ++i)
        for (size_t column = 0; column < 5; ++column)
            means[static_cast<size_t>(clustering[i])][column] +=
                data[i][column] / sizes[static_cast<size_t>(clustering[i])];
    return means;
}

int NearestMean(const Tuple& tuple, const std::vector<Tuple>& means) {
    auto distance = [&](const Tuple& mean) {
        double sum = 0;
        for (size_t column = 0; column < 5; ++column)
            sum += (tuple[column] - mean[column]) * (tuple[column] - mean[column]);
        return sum;
    };
    return static_cast<int>(
        std::min_element(means.begin(), means.end(),
                         [&](const Tuple& a, const Tuple& b) { return distance(a) < distance(b); }) -
        means.begin());
}

Clustering Cluster(const std::vector<Tuple>& data, size_t clusters) {
    Clustering clustering(data.size());
    Random random(0);  // the same picture always gives the same colours
    for (size_t i = 0; i < data.size(); ++i)
        clustering[i] = i < clusters ? static_cast<int>(i) : random.Below(0, static_cast<int>(clusters));
    for (size_t pass = 0; pass < 10 * data.size(); ++pass) {
        std::vector<Tuple> means = MeansOf(data, clustering, clusters);
        Clustering better(data.size());
        std::transform(data.begin(), data.end(), better.begin(),
                       [&](const Tuple& tuple) { return NearestMean(tuple, means); });
        if (better == clustering || HasEmpty(better, clusters)) break;
        clustering = std::move(better);
    }
    return clustering;
}
}

std::vector<Color> KMeansPredominantColor::Compute(const Texture& inputTexture, int numClusters) {
    std::vector<Color> colors;
    std::vector<Tuple> tuples;
    for (int x = 0; x < inputTexture.Width(); ++x)
        for (int y = 0; y < inputTexture.Height(); ++y) {
            Color color = inputTexture.PixelAt(x, y);
            if (color.a <= 0.5f) continue;
            colors.push_back(color);
            tuples.push_back({color.r, color.g, color.b, static_cast<double>(x) / inputTexture.Width(),
                              static_cast<double>(y) / inputTexture.Height()});
        }
    if (numClusters < 1 || tuples.size() < static_cast<size_t>(numClusters))
        throw std::invalid_argument("too few opaque pixels for so many colours");

    size_t clusters = static_cast<size_t>(numClusters);
    Normalize(tuples);
    Clustering clustering = Cluster(tuples, clusters);
    std::vector<int> sizes = SizesOf(clustering, clusters), order(clusters);
    std::vector<Color> means(clusters, Color{0, 0, 0, 1});
    for (size_t i = 0; i < colors.size(); ++i) {
        auto cluster = static_cast<size_t>(clustering[i]);
        float part = 1 / static_cast<float>(sizes[cluster]);
        means[cluster].r += colors[i].r * part;
        means[cluster].g += colors[i].g * part;
        means[cluster].b += colors[i].b * part;
    }
    for (size_t i = 0; i < clusters; ++i) order[i] = static_cast<int>(i);
    std::stable_sort(order.begin(), order.end(),
                     [&](int a, int b) { return sizes[static_cast<size_t>(a)] < sizes[static_cast<size_t>(b)]; });
    std::vector<Color> result;
    for (int cluster : order) result.push_back(means[static_cast<size_t>(cluster)]);
    return result;
}
