#include "engine/render/LineRenderer.h"
#include "engine/core/math/Box.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class LineRenderer : public Stage {
protected:
    engine::LineRenderer& line = SceneObject::Create("Rope").Add<engine::LineRenderer>();
};

TEST_F(LineRenderer, RunsThroughItsPoints) {
    line.points = {{-5, 0, 0}};
    EXPECT_EQ(line.WorldBounds().extents, Vec3()) << "one point is no line";
    line.points = {{-5, 0, 0}, {5, 0, 0}, {5, 4, 0}};
    line.SetWidth(2, 1);
    line.startColor = {1, 0, 0, 1};
    struct {
        Vec2 place;
        bool isSeen;
    } cases[] = {{{-4.9f, 0.9f}, true}, {{-5.1f, 0}, false},  {{5.5f, -0.5f}, true},
                 {{4.3f, 3}, false},    {{5.4f, 3.9f}, true}, {{5.6f, 3.9f}, false}};
    for (auto& c : cases) EXPECT_EQ(See(c.place).r, c.isSeen) << c.place.x << " " << c.place.y;

    line.endColor = Color(0, 0, 1, 1);
    ExpectNear(See({-4.9f, 0}), {1, 0, 0, 1}, 0.04f);
    ExpectNear(See({2, 0}), {0.5f, 0, 0.5f, 1}, 0.04f);
    ExpectNear(See({5, 3.9f}), {0, 0, 1, 1}, 0.04f);
}

TEST_F(LineRenderer, OwnSpaceTurnsWithTheObject) {
    line.points = {{0, 0, 0}, {4, 0, 0}};
    line.Place().SetPosition({1, 0, 0});
    line.Place().SetAngles({0, 0, 90});
    EXPECT_EQ(See({3, 0}).r, 1) << "world points stay";
    line.useWorldSpace = false;
    EXPECT_EQ(See({3, 0}).r, 0);
    EXPECT_EQ(See({1, 3}).r, 1);
}

/// Half transparent, so that an overlap at a corner would show.
TEST_F(LineRenderer, LoopsCloseWithoutASeam) {
    line.points = {{-3, -3, 0}, {3, -3, 0}, {3, 3, 0}, {-3, 3, 0}};
    line.loop = true;
    line.startColor = {1, 1, 1, 0.5f};
    for (Vec2 place : {Vec2{-3, 0}, {-3.3f, -3.3f}, {-2.7f, -2.7f}, {3.3f, 3.3f}, {0, -3}})
        EXPECT_NEAR(See(place).r, 0.5f, 0.01f) << place.x << " " << place.y;
}

}
