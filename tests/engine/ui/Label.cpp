#include "engine/ui/Label.h"
#include "engine/core/math/Box.h"
#include "engine/ui/UIRectangle.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class Label : public Stage {};

TEST_F(Label, WrapsAtItsRectangleAndStandsWhereItIsAligned) {
    auto& label = SceneObject::Create("Label").Add<engine::Label>();
    auto& rectangle = *label.Owner().Get<engine::UIRectangle>();
    rectangle.SetSizeDelta({400, 300});
    label.fontSize = 40;
    label.text = "Hello";
    float line = label.TextSize().y;

    struct {
        const char* text;
        int lines;
    } texts[] = {{"", 1},
                 {"Good morning, dear children of the world", 3},
                 {"صباح الخير يا أطفال العالم الأعزاء جميعا", 2},
                 {"早上好亲爱的孩子们大家好早上好", 2},
                 {"one\ntwo\nthree", 3}};
    for (auto& [text, lines] : texts) {
        label.text = text;
        EXPECT_NEAR(label.TextSize().y, line * static_cast<float>(lines), 0.1f) << text;
        EXPECT_LE(label.TextSize().x, 400) << text;
    }

    label.text = "Hello";
    struct {
        TextAnchor alignment;
        float x, y;
    } corners[] = {// -1: left or lower edge, 1: right or upper
                   {TextAnchor::UpperLeft, -1, 1},
                   {TextAnchor::MiddleCenter, 0, 0},
                   {TextAnchor::LowerRight, 1, -1}};
    Vec2 size = label.TextSize();
    for (auto& [alignment, x, y] : corners) {
        label.alignment = alignment;
        Box box = label.WorldBounds();
        EXPECT_NEAR(box.center.x, x * (400 - size.x) / 2, 0.1f);
        EXPECT_NEAR(box.center.y, y * (300 - size.y) / 2, 0.1f);
    }
}

TEST_F(Label, ShrinksToFitAndThenLosesItsEnd) {
    auto& label = SceneObject::Create("Label").Add<engine::Label>();
    label.Owner().Get<engine::UIRectangle>()->SetSizeDelta({150, 50});
    label.fontSize = 36;
    label.shrinksToFit = true;
    label.text = "Zoë";
    float line = label.TextSize().y;

    label.text = "Zoë-Wilhelmina";
    EXPECT_LT(label.TextSize().y, line * 0.7f);
    label.smallest = 27;
    EXPECT_GE(label.TextSize().y, line * 0.75f);
    EXPECT_LE(label.TextSize().x, 150);
    EXPECT_GT(label.TextSize().x, 100) << "more was cut than necessary";
    for (int letters : {21, 3000000}) {  // whatever a server sends
        label.text.clear();
        for (int i = 0; i < letters; ++i) label.text += "ë";  // no half characters
        EXPECT_GE(label.TextSize().y, line * 0.75f);
        EXPECT_GT(label.TextSize().x, 100);
    }
}

}
