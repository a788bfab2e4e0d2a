#include "engine/core/math/Quaternion.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(Quaternion, TurnsAboutZThenXThenY) {
    struct Case {
        Vec3 angles, direction, expected;
    };
    for (const Case& c : {Case{{0, 90, 90}, {0, 0, 1}, {1, 0, 0}},
                          {{180, 90, 90}, {0, 0, 1}, {-1, 0, 0}},
                          {{5, 0, 0}, {0, -1, 0}, {0, -0.9962f, -0.0872f}},
                          {{0, 0, 90}, {1, 0, 0}, {0, 1, 0}}}) {
        Vec3 turned = Quaternion::FromAngles(c.angles) * c.direction;
        EXPECT_LT((turned - c.expected).Length(), 1e-4f) << c.angles.x << " " << c.angles.y << " " << c.angles.z;
    }
}

TEST(Quaternion, AnglesComeBackAsTheSameTurn) {
    for (float x : {0.f, 30.f, 90.f, 180.f, 270.f, 300.f})
        for (float y : {0.f, 45.f, 180.f, 359.f})
            for (float z : {0.f, 0.001f, 65.f, 180.f, 270.f}) {
                Quaternion turn = Quaternion::FromAngles({x, y, z});
                Vec3 angles = turn.Angles();
                for (float angle : {angles.x, angles.y, angles.z}) EXPECT_TRUE(angle >= 0 && angle < 360) << angle;
                Quaternion again = Quaternion::FromAngles(angles);
                for (Vec3 axis : {Vec3(1, 0, 0), Vec3(0, 1, 0), Vec3(0, 0, 1)})
                    EXPECT_LT((turn * axis - again * axis).Length(), 1e-3f) << x << " " << y << " " << z;
            }
    EXPECT_EQ(Quaternion::FromAngles({0, 0, 90}).Angles().x, 0);
}
