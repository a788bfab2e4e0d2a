#pragma once
#include <string>
#include <vector>

namespace engine {

/// One thing that happens in every frame, or a group of them.
struct FrameStep {
    std::string name;
    void (*run)() = nullptr;  // none for a group
    std::vector<FrameStep> steps{};
};

}
