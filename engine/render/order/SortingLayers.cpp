#include "engine/render/order/SortingLayers.h"
#include <algorithm>
#include <vector>
#include "engine/core/Log.h"

namespace engine {

static std::vector<std::string>& LayerNames() {
    static std::vector<std::string> names{"Default"};
    return names;
}

void SortingLayers::Fill(std::initializer_list<std::string_view> backToFront) {
    LayerNames().assign(backToFront.begin(), backToFront.end());
}

int SortingLayers::Number(std::string_view name) {
    auto& names = LayerNames();
    auto found = std::ranges::find(names, name);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    Log::Error("There is no sorting layer \"" + std::string(name) + "\"");
    return 0;
}

const std::string& SortingLayers::Name(int number) {
    auto& names = LayerNames();
    if (number >= 0 && number < static_cast<int>(names.size())) return names[number];
    Log::Error("There is no sorting layer " + std::to_string(number));
    return names[0];
}

}
