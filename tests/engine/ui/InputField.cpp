#include "engine/ui/InputField.h"
#include "engine/device/App.h"
#include "engine/device/Keyboard.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class InputField : public Stage {
protected:
    engine::InputField& field = SceneObject::Create("Name").Add<engine::InputField>();
    inline static std::string told;

    InputField() {
        told.clear();
        field.OnValueChanged.Add(+[](std::string text) { told += text + "|"; });
    }
    void Type(const char* text) {
        Keyboard::Type(text);
        Phases::RouteTouches();
    }
};

TEST_F(InputField, TellsOfRealChanges) {
    field.SetText("Ann");
    field.SetText("Ann");
    field.SetText("Bo\nb");
    EXPECT_EQ(told, "Ann|Bob|");
}

TEST_F(InputField, TypingReplacesWhatIsSelected) {
    struct {
        const char *what, *typed, *text;
        int taps;
    } cases[] = {
        {"the first tap selects", "Ida", "Ida", 1},     {"the second goes on at the end", "!", "Ann!", 2},
        {"a backspace takes all", "\b", "", 1},         {"only Enter keeps it", "\n", "Ann", 1},
        {"Ctrl+A selects again", "x\x01Tom", "Tom", 1},
    };
    for (auto& way : cases) {
        field.SetText("Ann");
        for (int i = 0; i < way.taps; ++i) field.PointerClick({});
        Type(way.typed);
        EXPECT_EQ(field.Text(), way.text) << way.what;
        Keyboard::Close();
        Type("");
    }
}

TEST_F(InputField, TypesWhileItHasTheKeyboard) {
    Type("x");
    EXPECT_EQ(field.Text(), "");
    field.PointerClick({});
    Type("Zoë");
    Type("\b\bé");
    EXPECT_EQ(field.Text(), "Zé");
    EXPECT_EQ(told, "Zoë|Zé|");
    Type("!\nmore");
    EXPECT_EQ(field.Text(), "Zé!");
    EXPECT_FALSE(Keyboard::IsOpen());

    field.label = &SceneObject::Create("Text").Add<engine::Label>();
    field.SetText("");
    field.PointerClick({});
    Type("Zoë \U0001f468\u200d\U0001f469 س");
    EXPECT_EQ(field.Text(), "Zoë  س") << "what the font lacks is refused";
    EXPECT_EQ(field.label->text, "Zoë  س|");
    field.label = nullptr;

    struct {
        const char* what;
        std::function<void()> close;
    } ways[] = {
        {"back", [] { App::PressBack(); }},
        {"elsewhere", [] { engine::InputField::PressedOn(nullptr); }},
        {"deactivation", [&] { field.Owner().SetActive(false); }},
    };
    for (auto& way : ways) {
        field.PointerClick({});
        engine::InputField::PressedOn(&field.Owner());
        EXPECT_TRUE(field.HasKeyboard());
        way.close();
        EXPECT_FALSE(field.HasKeyboard()) << way.what;
        Phases::TakeInput();
        EXPECT_FALSE(App::BackWentDown());
    }
}

}
