#pragma once
#include <optional>
#include "engine/core/math/Rect.h"
#include "engine/scene/fwd.h"

namespace engine {

/// What the components at and above an element make of it.
struct Surroundings {
    float opacity = 1;
    std::optional<Rect> clip;  // in the world; nothing is seen or touched beside it

    static Surroundings Of(const SceneObject& element);
};

/// For components that change how everything at and below their object is seen.
struct ISurround {
    virtual void Surround(Surroundings& element) const = 0;

protected:
    ~ISurround() = default;
};

}
