#include "engine/ui/Widget.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UIRectangle.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class Widget : public Stage {
protected:
    inline static std::string told;
    SceneObject& canvas = SceneObject::Create("Canvas");
    SceneObject& object = SceneObject::Create("Widget", &canvas);

    Widget() {
        canvas.Add<engine::Canvas>();
        told.clear();
    }
    static std::string Told() { return std::exchange(told, {}); }
};

TEST_F(Widget, ToggleTellsOfRealChanges) {
    auto& toggle = object.Add<engine::Toggle>();
    toggle.mark = &SceneObject::Create("Mark", &object);
    toggle.OnValueChanged.Add(+[](bool isOn) { told += isOn ? "on " : "off "; });
    toggle.SetIsOn(true);
    toggle.SetIsOn(true);
    EXPECT_TRUE(toggle.mark->IsActive());
    toggle.PointerClick({});
    toggle.interactable = false;
    toggle.PointerClick({});
    EXPECT_EQ(Told(), "on off ");
    EXPECT_FALSE(toggle.mark->IsActive());
}

TEST_F(Widget, SliderFollowsTheFingerAndStaysInItsRange) {
    auto& slider = object.Add<engine::Slider>();
    object.Get<engine::UIRectangle>()->SetSizeDelta({1080, 100});  // pixels 50 to 150
    slider.handle = &SceneObject::Create("Handle", &object).Add<engine::UIRectangle>();
    slider.OnValueChanged.Add(+[](float value) { told += std::to_string(std::lround(value)) + " "; });
    slider.SetMaximum(20);
    slider.SetMinimum(10);
    slider.PointerDown({0, {100, 50}});
    EXPECT_NEAR(slider.Value(), 15, 0.001f);
    EXPECT_NEAR(slider.handle->Place().Position().x, 0, 0.1f);
    slider.PointerDrag({0, {500, 50}});
    slider.SetValue(99);
    EXPECT_EQ(Told(), "10 15 20 ");
}

TEST_F(Widget, DropdownChoosesOneOfItsTexts) {
    auto& dropdown = object.Add<engine::Dropdown>();
    dropdown.label = &object.Add<engine::Label>();
    SceneObject& list = SceneObject::Create("List", &object);
    SceneObject& entry = SceneObject::Create("Entry", &list);
    entry.Add<engine::Label>();
    entry.SetActive(false);
    list.SetActive(false);
    dropdown.list = &list, dropdown.entry = &entry;
    dropdown.OnValueChanged.Add(+[](int value) { told += std::to_string(value) + " "; });

    dropdown.SetOptions({"Ann", "Bob", "Cem"});
    dropdown.PointerClick({});
    ASSERT_EQ(list.Place().Children().size(), 4);
    SceneObject& last = list.Place().Children()[3]->Owner();
    EXPECT_EQ(last.Get<engine::Label>()->text, "Cem");
    last.Get<engine::DropdownEntry>()->PointerClick({});
    EXPECT_EQ(dropdown.label->text, "Cem");
    EXPECT_FALSE(list.IsActive());
    EXPECT_EQ(Told(), "2 ");
    dropdown.SetOptions({"Dora"});  // silently
    EXPECT_EQ(dropdown.Value(), 0);
    EXPECT_EQ(dropdown.label->text, "Dora");
    dropdown.Open();
    engine::Dropdown::PressedOn(&entry);
    EXPECT_TRUE(list.IsActive());
    engine::Dropdown::PressedOn(nullptr);
    EXPECT_FALSE(list.IsActive());
    EXPECT_EQ(Told(), "");
}

}
