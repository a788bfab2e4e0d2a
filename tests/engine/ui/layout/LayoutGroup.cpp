#include "engine/ui/layout/LayoutGroup.h"
#include "engine/core/math/Rect.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutElement.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class LayoutGroup : public Stage {
protected:
    engine::LayoutGroup& group = SceneObject::Create("Group").Add<engine::LayoutGroup>();
    std::vector<engine::UIRectangle*> children;

    LayoutGroup() {
        group.Owner().Get<engine::UIRectangle>()->SetSizeDelta({1000, 200});
        for (float width : {100, 50, 20}) {
            children.push_back(&SceneObject::Create("Child", &group.Owner()).Add<engine::UIRectangle>());
            children.back()->Owner().Add<engine::LayoutElement>().preferredWidth = width;
            children.back()->SetPivot({0.5f, 0.3f});
        }
        group.padding.left = 5;
        group.spacing = {10, 20};
    }
    /// Left edges in a row, upper edges in a column, both from the group's upper left corner.
    std::vector<float> Edges() {
        Phases::LayOut();
        std::vector<float> edges;
        for (auto* child : children) {
            Vec3 corner = child->WorldCorners()[1];
            edges.push_back(group.kind == LayoutKind::Row ? corner.x + 500 : 100 - corner.y);
        }
        return edges;
    }
};

TEST_F(LayoutGroup, PlacesActiveChildrenInOrder) {
    EXPECT_EQ(Edges(), (std::vector<float>{5, 115, 175}));
    children[0]->Owner().Get<engine::LayoutElement>()->preferredWidth = 0;
    EXPECT_EQ(Edges(), (std::vector<float>{5, 15, 75}));
    children[0]->Owner().SetActive(false);
    EXPECT_EQ(Edges()[1], 5);
    children[2]->Place().SetIndex(0);
    EXPECT_EQ(Edges()[1], 35);
    children[0]->Owner().SetActive(true);
    group.kind = LayoutKind::Column;
    EXPECT_EQ(Edges(), (std::vector<float>{120, 240, 0}));
    group.childAlignment = Corner::LowerRight;
    EXPECT_EQ(Edges(), (std::vector<float>{-20, 100, -140}));
    EXPECT_EQ(children[1]->WorldCorners()[2].x, 500);
}

TEST_F(LayoutGroup, GridFillsRows) {
    group.kind = LayoutKind::Grid;
    group.columns = 5;
    group.cellSize = {185, 185};
    group.spacing = {50, 50};
    group.padding = {0, 0, 40, 25};
    while (children.size() < 17)
        children.push_back(&SceneObject::Create("Child", &group.Owner()).Add<engine::UIRectangle>());
    auto& rectangle = *group.Owner().Get<engine::UIRectangle>();
    engine::LayoutGroup::RebuildNow(rectangle);  // done on return
    EXPECT_EQ(children[6]->WorldCorners()[1], Vec3(-500 + 235, 100 - 40 - 235, 0));
    float upper = children[0]->WorldCorners()[1].y, lower = children[16]->WorldCorners()[0].y;
    EXPECT_EQ(upper - lower + 40 + 25, 955);
    group.SetEnabled(false);
    children[0]->SetAnchoredPosition({7, 7});
    engine::LayoutGroup::RebuildNow(rectangle);
    EXPECT_EQ(children[0]->AnchoredPosition(), Vec2(7, 7));
}

TEST_F(LayoutGroup, MovesNothingUnlessSomethingChanged) {
    Edges();
    children[0]->SetAnchoredPosition({7, 7});
    EXPECT_EQ(Edges()[0], 457);
    children[1]->Owner().Get<engine::LayoutElement>()->preferredHeight = 30;
    EXPECT_EQ(Edges()[0], 5);
    group.SetEnabled(false);
    children[0]->SetAnchoredPosition({7, 7});
    group.spacing.x = 50;
    EXPECT_EQ(Edges()[0], 457);
    group.SetEnabled(true);
    EXPECT_EQ(Edges(), (std::vector<float>{5, 155, 255}));
}

}
