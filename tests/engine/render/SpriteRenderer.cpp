#include "engine/render/SpriteRenderer.h"
#include "engine/core/math/Box.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class SpriteRenderer : public Stage {};

TEST_F(SpriteRenderer, TintsAreCutAtFullBrightness) {
    struct {
        Color texel, tint, seen;
    } cases[] = {
        {{0.5f, 0.5f, 0.5f, 1}, {255, 0, 255, 255}, {0.5f, 0, 0.5f, 1}},
        {{0.5f, 0.5f, 0.5f, 1}, {1.7f, 1.7f, 1.7f, 1}, {0.85f, 0.85f, 0.85f, 1}},
        {{1, 1, 1, 0.5f}, {1.7f, 1.7f, 1.7f, 1}, {0.5f, 0.5f, 0.5f, 1}},  // no glowing edge
        {{1, 1, 1, 1}, {1, 1, 1, 1.3f}, {1, 1, 1, 1}},
        {{1, 1, 1, 1}, {1, 1, 1, -0.2f}, {0, 0, 0, 1}},
        {{1, 1, 1, 1}, {1, -1, NAN, 0.5f}, {0.5f, 0, 0, 1}},
    };
    for (auto& [texel, tint, seen] : cases) {
        auto& renderer = Put(texel, {0, 0});
        renderer.color = tint;
        ExpectNear(See({0, 0}), seen);
        DestroyNow(&renderer.Owner());
    }
}

}
