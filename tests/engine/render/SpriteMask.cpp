#include "engine/render/SpriteMask.h"
#include "engine/render/order/SortingGroup.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class SpriteMask : public Stage {
protected:
    static engine::SpriteMask& Cover(Vec2 place, Vec2 size, SceneObject* parent = nullptr, float alpha = 1) {
        SceneObject& object = SceneObject::Create("Mask", parent);
        object.Place().SetPosition({place, 0});
        auto& mask = object.Add<engine::SpriteMask>();
        mask.sprite = Block({1, 1, 1, alpha}, size);
        return mask;
    }
};

TEST_F(SpriteMask, CutsWhatIsToBeSeenInsideOrOutside) {
    auto &inside = Put({1, 0, 0, 1}, {0, 2}, {18, 2}), &outside = Put({0, 1, 0, 1}, {0, -2}, {18, 2});
    inside.maskInteraction = MaskInteraction::VisibleInside;
    outside.maskInteraction = MaskInteraction::VisibleOutside;
    EXPECT_EQ(See({0, 2}).r, 0) << "without a mask there is no inside";
    EXPECT_EQ(See({0, -2}).g, 1);

    Cover({-5, 0}, {4, 10});
    auto& second = Cover({5, 0}, {4, 10});
    Put({0, 0, 1, 1}, {0, 0}, {18, 1});  // one that no mask touches
    for (auto [x, isCovered] : {std::pair{-5.f, true}, {0.f, false}, {5.f, true}}) {
        EXPECT_EQ(See({x, 2}).r, isCovered) << x;
        EXPECT_EQ(See({x, -2}).g, !isCovered) << x;
        EXPECT_EQ(See({x, 0}).b, 1) << x;
    }
    second.SetEnabled(false);
    EXPECT_EQ(See({5, 2}).r, 0);
    EXPECT_EQ(See({5, -2}).g, 1);
}

TEST_F(SpriteMask, LeavesTheRestAloneWhenWhatItCutsIsOutOfView) {
    Put({1, 0, 0, 1}, {0, 50}, {2, 2}).maskInteraction = MaskInteraction::VisibleInside;
    Cover({0, 0}, {4, 4});
    Put({0, 0, 1, 1}, {5, 0}, {2, 2});
    EXPECT_EQ(See({5, 0}).b, 1);
}

TEST_F(SpriteMask, HidesNothingFromOutsideTheView) {
    for (float y : {2.f, -2.f}) Put({0, 1, 0, 1}, {0, y}, {18, 2}).maskInteraction = MaskInteraction::VisibleOutside;
    Cover({100, 0}, {4, 10});
    EXPECT_EQ(See({0, 2}).g, 1);
    EXPECT_EQ(See({0, -2}).g, 1);
}

TEST_F(SpriteMask, CountsFromItsCutoffOn) {
    Put({1, 0, 0, 1}, {0, 0}, {18, 2}).maskInteraction = MaskInteraction::VisibleInside;
    Cover({-5, 0}, {4, 10}, nullptr, 0.19f);
    Cover({5, 0}, {4, 10}, nullptr, 0.21f);
    EXPECT_EQ(See({-5, 0}).r, 0);
    EXPECT_EQ(See({5, 0}).r, 1);
}

/// Two portraits side by side: the mask of one never reaches the other.
TEST_F(SpriteMask, ReachesItsOwnGroupOnly) {
    SceneObject *frames[2], *nested = nullptr;
    for (int i = 0; i < 2; ++i) {
        frames[i] = &SceneObject::Create("Frame");
        frames[i]->Add<SortingGroup>();
        nested = &SceneObject::Create("Doll", frames[i]);
        nested->Add<SortingGroup>();
        Put({1, 0, 0, 1}, {0, i ? 2.f : -2.f}, {18, 2}, nested).maskInteraction = MaskInteraction::VisibleInside;
        Cover({i ? 5.f : -5.f, 0}, {4, 10}, frames[i]);
    }
    EXPECT_EQ(See({-5, -2}).r, 1);
    EXPECT_EQ(See({5, -2}).r, 0);
    EXPECT_EQ(See({5, 2}).r, 1);
    EXPECT_EQ(See({-5, 2}).r, 0);
    Put({0, 1, 0, 1}, {0, 0}, {18, 1}).maskInteraction = MaskInteraction::VisibleInside;
    EXPECT_EQ(See({5, 0}).g, 0);
}

TEST_F(SpriteMask, ReachesARangeOfOrders) {
    auto& mask = Cover({0, 0}, {4, 10});
    mask.customRange = true;
    mask.backSortingOrder = 10;
    mask.frontSortingOrder = 20;
    int orders[] = {10, 11, 20, 21};
    for (int i = 0; i < 4; ++i) {
        auto& renderer = Put({1, 0, 0, 1}, {0, static_cast<float>(i) * 2 - 3}, {3, 1});
        renderer.maskInteraction = MaskInteraction::VisibleInside;
        renderer.sortingOrder = orders[i];
    }
    for (int i = 0; i < 4; ++i) EXPECT_EQ(See({0, static_cast<float>(i) * 2 - 3}).r, i == 1 || i == 2) << orders[i];
}

}
