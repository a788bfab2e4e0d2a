#include "engine/physics/Layers.h"
#include <array>
#include <string>
#include <utility>
#include <vector>

namespace engine {

static std::array<std::string, 32> layerNames;
static std::vector<std::pair<std::string, int>> layerNumbers;  // aliases too
static LayerMask layersApart;

void Layers::Add(int number, std::string_view name) {
    if (layerNames[number].empty()) layerNames[number] = name;
    if (Number(name) < 0) layerNumbers.emplace_back(name, number);
}

void Layers::KeepApart(LayerMask layers) { layersApart = layers; }

int Layers::Number(std::string_view name) {
    for (const auto& [known, number] : layerNumbers)
        if (known == name) return number;
    return -1;
}

const std::string& Layers::Name(int number) { return layerNames[number]; }

LayerMask Layers::Mask(std::initializer_list<std::string_view> names) {
    LayerMask mask;
    for (std::string_view name : names)
        if (int number = Number(name); number >= 0) mask = mask | LayerMask::Of(number);
    return mask;
}

LayerMask Layers::TouchedBy(int number) { return layersApart.Has(number) ? ~layersApart : LayerMask::All(); }

}
