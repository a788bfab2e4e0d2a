#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Color.h"
#include "engine/core/math/Vec3.h"
#include "engine/render/fwd.h"

namespace engine {

/// A picture of chosen renderers in the order given, to be drawn later and as often as needed.
class DrawList {
public:
    Ref<RenderTarget> target;
    Color background{0, 0, 0, 0};
    Vec3 place;            // the middle of the view, and the depth that the two planes count from
    float halfHeight = 1;  // in units; the width follows the target's shape
    float nearClip = 0.01f, farClip = 1000;

    void Add(Renderer& renderer);  // one that is disabled or inactive now is left out
    bool IsEmpty() const { return renderers.empty(); }
    /// Clears the target and draws those that still live, as they look now.
    void Execute() const;

private:
    std::vector<Ref<Renderer>> renderers;
};

}
