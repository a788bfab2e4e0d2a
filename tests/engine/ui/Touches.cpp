#include "engine/ui/Touches.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Fingers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ClipArea.h"
#include "engine/ui/Opacity.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/TouchReceiver.h"
#include "engine/ui/UIRectangle.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

static std::string heardTouches;

/// Notes what it hears.
class TouchListener : public Component,
                      public IPointerDown,
                      public IPointerUp,
                      public IPointerExit,
                      public IPointerClick {
public:
    bool hidesOnPress = false, fails = false;

    void PointerDown(const PointerEvent&) override {
        Note("down");
        if (hidesOnPress) Owner().SetActive(false);
        if (fails) throw std::runtime_error("broken");
    }
    void PointerUp(const PointerEvent&) override { Note("up"); }
    void PointerExit(const PointerEvent&) override { Note("exit"); }
    void PointerClick(const PointerEvent&) override { Note("click"); }

private:
    void Note(const char* what) { heardTouches += Owner().name + "." + what + " "; }
    static void Describe(TypeBuilder<TouchListener>& type) {
        type.Name("Tests", "TouchListener");
        type.Base<Component>();
    }
    friend TypeAccess;
};

class Touches : public Stage {
protected:
    SceneObject& canvas = SceneObject::Create("Canvas");

    Touches() {
        canvas.Add<engine::Canvas>();
        canvas.Add<engine::TouchReceiver>();
        Heard();
    }
    ~Touches() override { Do(FingerAction::Up, {0, 0}); }

    /// A square of 20 pixels around this one.
    static SceneObject& Element(std::string name, SceneObject& parent, Vec2 at) {
        SceneObject& object = SceneObject::Create(std::move(name), &parent);
        object.Add<TexturePicture>().texture = Texture::Create({1, 1, 1, 1});
        object.Get<engine::UIRectangle>()->SetSizeDelta({216, 216});
        object.Place().SetWorldPosition({at.x / 10 - 10, at.y / 10 - 5, 0});
        return object;
    }

    static void Frame() {
        Phases::TakeInput();
        Phases::RouteTouches();
    }
    static void Do(FingerAction action, Vec2 at) {
        Fingers::Feed({3, action, at});
        Frame();
    }
    /// Since the last time, which was half a second ago.
    static std::string Heard() {
        for (int i = 0; i < 30; ++i) Clock::Advance();
        return std::exchange(heardTouches, {});
    }
    static int Clicks() {
        int count = 0;
        std::string heard = Heard();
        for (size_t at = heard.find("click"); at != std::string::npos; at = heard.find("click", at + 1)) ++count;
        return count;
    }
    static bool IsTaken() { return Fingers::IsOverInterface(3); }
};

TEST_F(Touches, PressExitReleaseClick) {
    Element("Button", canvas, {50, 50}).Add<TouchListener>();
    Do(FingerAction::Down, {50, 50});
    Do(FingerAction::Move, {55, 50});
    EXPECT_TRUE(IsTaken());
    Do(FingerAction::Up, {55, 50});
    EXPECT_EQ(Heard(), "Button.down Button.up Button.click ");
    Frame();
    EXPECT_FALSE(IsTaken());

    Do(FingerAction::Down, {50, 50});
    Do(FingerAction::Move, {90, 50});
    Frame();
    Do(FingerAction::Up, {90, 50});
    EXPECT_EQ(Heard(), "Button.down Button.exit Button.up ");

    Do(FingerAction::Down, {50, 50});
    Fingers::CancelAll();
    Frame();
    EXPECT_EQ(Heard(), "Button.down Button.up ");

    Do(FingerAction::Down, {90, 50});  // one that began in the room stays there
    Do(FingerAction::Move, {50, 50});
    EXPECT_FALSE(IsTaken());
    EXPECT_EQ(Heard(), "");
}

TEST_F(Touches, TwoFingersOnOneButtonAreOneClick) {
    Element("Button", canvas, {50, 50}).Add<TouchListener>();
    for (int tap = 0; tap < 2; ++tap) {
        for (FingerAction action : {FingerAction::Down, FingerAction::Up}) {
            Fingers::Feed({4, action, {45, 50}});
            Frame();
            Do(action, {55, 50});
        }
        EXPECT_EQ(Heard(), "Button.down Button.down Button.up Button.click Button.up ");
    }
}

// But no tap is lost when two hands drum on a button, or when one rests on it.
TEST_F(Touches, FingersThatComeLaterClickToo) {
    Element("Button", canvas, {50, 50}).Add<TouchListener>();
    auto finger = [](int id, FingerAction action) {
        Fingers::Feed({id, action, {50, 50}});
        Frame();
        for (int i = 0; i < 6; ++i) Clock::Advance();
    };
    finger(0, FingerAction::Down);
    for (int tap = 1; tap < 4; ++tap) finger(tap % 2, FingerAction::Down), finger(1 - tap % 2, FingerAction::Up);
    finger(1, FingerAction::Up);
    EXPECT_EQ(Clicks(), 4);

    finger(0, FingerAction::Down);
    for (int tap = 0; tap < 2; ++tap) finger(1, FingerAction::Down), finger(1, FingerAction::Up);
    finger(0, FingerAction::Up);
    EXPECT_EQ(Clicks(), 2);
}

TEST_F(Touches, ADoubleTapReachesNobodyBehindWhatItHasClosed) {
    Element("Behind", canvas, {50, 50}).Add<TouchListener>();
    SceneObject& page = Element("Page", canvas, {50, 50});
    page.Add<TouchListener>();
    for (FingerAction action : {FingerAction::Down, FingerAction::Up}) Do(action, {50, 50});
    page.SetActive(false);
    for (FingerAction action : {FingerAction::Down, FingerAction::Up}) Do(action, {51, 50});
    EXPECT_EQ(Heard(), "Page.down Page.up Page.click ");
    for (FingerAction action : {FingerAction::Down, FingerAction::Up}) Do(action, {50, 50});
    EXPECT_EQ(Clicks(), 1);
}

TEST_F(Touches, TwoButtonsAtOnceAreOneClick) {
    for (float x : {50, 90}) Element("Button", canvas, {x, 50}).Add<TouchListener>();
    for (FingerAction action : {FingerAction::Down, FingerAction::Up}) {
        Fingers::Feed({4, action, {50, 50}});
        Do(action, {90, 50});
    }
    EXPECT_EQ(Clicks(), 1);
}

// As a boat on the map that only rings its bell. Two that each open a page are still one click.
TEST_F(Touches, AButtonThatOpensNothingTakesNoClickFromAnother) {
    struct Pages : Tracked {
        int opened = 0;
        void Open() { ++opened; }
    } pages;
    auto button = [&](const char* name, float x) -> engine::Button& {
        return Element(name, canvas, {x, 50}).Add<engine::Button>();
    };
    engine::Button &boat = button("Boat", 50), &island = button("Island", 90);
    island.OnClick.Add(&pages, &Pages::Open);
    for (int wanted : {1, 2}) {
        for (FingerAction action : {FingerAction::Down, FingerAction::Up}) {
            Fingers::Feed({4, action, {50, 50}});
            Frame();
            Do(action, {90, 50});
        }
        EXPECT_EQ(pages.opened, wanted);
        Heard();
        boat.OnClick.Add(&pages, &Pages::Open);
    }
}

TEST_F(Touches, GoToTheFrontmostAndFromThereUp) {
    SceneObject& back = Element("Back", canvas, {50, 50});
    back.Add<TouchListener>();
    SceneObject& front = Element("Front", canvas, {50, 50});
    front.Add<TouchListener>();
    SceneObject& picture = Element("Picture", front, {55, 50});
    Put({1, 0, 0}, {-5, 0, -100}).sortingLayer = 40;  // a sprite never covers a canvas
    Do(FingerAction::Down, {55, 50});
    EXPECT_EQ(Heard(), "Front.down ");
    Do(FingerAction::Move, {62, 50});  // still on its child
    Do(FingerAction::Up, {62, 50});
    EXPECT_EQ(Heard(), "Front.up Front.click ");

    front.Get<Graphic>()->takesTouch = false;
    picture.Place().SetScale({0, 0, 0});
    Do(FingerAction::Down, {55, 50});
    EXPECT_EQ(Heard(), "Back.down ");
    Do(FingerAction::Up, {55, 50});
    Heard();

    canvas.Get<engine::TouchReceiver>()->SetEnabled(false);
    Do(FingerAction::Down, {55, 50});
    EXPECT_FALSE(IsTaken());
    Do(FingerAction::Up, {55, 50});
    canvas.Get<engine::TouchReceiver>()->SetEnabled(true);
    canvas.Get<engine::Canvas>()->SetEnabled(false);  // what is not drawn takes nothing
    Do(FingerAction::Down, {55, 50});
    EXPECT_FALSE(IsTaken());
    EXPECT_EQ(Heard(), "");
}

TEST_F(Touches, StayTakenWhateverBecomesOfTheHearer) {
    SceneObject& popup = Element("Popup", canvas, {50, 50});
    popup.Add<TouchListener>().hidesOnPress = true;
    Do(FingerAction::Down, {50, 50});
    Frame();
    EXPECT_TRUE(IsTaken());
    Do(FingerAction::Up, {50, 50});
    EXPECT_TRUE(IsTaken());
    EXPECT_EQ(Heard(), "Popup.down ");

    SceneObject& mute = Element("Mute", canvas, {50, 50});  // with nobody to hear it, too
    Do(FingerAction::Down, {50, 50});
    EXPECT_TRUE(IsTaken());
    Do(FingerAction::Up, {50, 50});

    mute.Add<TouchListener>().fails = true;
    mute.Add<TouchListener>();
    Do(FingerAction::Down, {50, 50});  // an error costs only the one who made it
    EXPECT_EQ(Heard(), "Mute.down Mute.down ");
    DestroyNow(&mute);
    Do(FingerAction::Up, {50, 50});
    EXPECT_EQ(Heard(), "");
}

TEST_F(Touches, ButtonsClickOnlyWhenInteractable) {
    SceneObject& object = Element("Button", canvas, {50, 50});
    auto& button = object.Add<engine::Button>();
    static int clicks;
    clicks = 0;
    button.OnClick.Add(+[] { ++clicks; });
    auto tap = [] { Do(FingerAction::Down, {50, 50}), Do(FingerAction::Up, {50, 50}); };
    tap();
    EXPECT_EQ(clicks, 1);
    button.interactable = false;
    tap();
    EXPECT_TRUE(IsTaken());
    EXPECT_EQ(clicks, 1);
}

TEST_F(Touches, ScrollViewsTurnTheClickIntoADrag) {
    SceneObject& window = Element("Window", canvas, {50, 50});
    window.Add<engine::ClipArea>();
    SceneObject& list = Element("List", window, {50, 50});
    list.Get<engine::UIRectangle>()->SetSizeDelta({216, 648});
    Element("Entry", list, {50, 50}).Add<TouchListener>();
    auto& view = window.Add<engine::ScrollView>();
    view.viewport = window.Get<engine::UIRectangle>();
    view.content = list.Get<engine::UIRectangle>();
    auto y = [&] { return view.content->AnchoredPosition().y / 10.8f; };  // in pixels

    Do(FingerAction::Down, {50, 45});
    Do(FingerAction::Move, {50, 54});  // 240 dpi: 10 pixels are still a tap
    EXPECT_FALSE(view.IsDragging());
    Do(FingerAction::Up, {50, 54});
    EXPECT_EQ(Heard(), "Entry.down Entry.up Entry.click ");
    Do(FingerAction::Down, {50, 45});
    Do(FingerAction::Move, {50, 56});
    EXPECT_TRUE(view.IsDragging());
    EXPECT_NEAR(y(), 11, 0.01f);
    Do(FingerAction::Move, {70, 50});  // follows along free axes only where it is told to
    EXPECT_NEAR(y(), 5, 0.01f);
    EXPECT_NEAR(view.content->AnchoredPosition().x, 216, 0.1f);
    Do(FingerAction::Up, {70, 50});
    EXPECT_FALSE(view.IsDragging());
    EXPECT_EQ(Heard(), "Entry.down Entry.exit Entry.up ");

    view.horizontal = false;
    view.clamped = true;
    Do(FingerAction::Down, {50, 45});
    Do(FingerAction::Move, {50, 99});
    EXPECT_NEAR(y(), 20, 0.01f);  // its lower end has come
    Do(FingerAction::Move, {50, 55});
    EXPECT_NEAR(y(), 15, 0.01f);
    Do(FingerAction::Up, {50, 55});
    Heard();

    Do(FingerAction::Down, {50, 65});  // outside of the window nothing can be touched
    EXPECT_FALSE(IsTaken());
}

TEST_F(Touches, FaintElementsTakeNoneWhenTheyAreGone) {
    SceneObject& group = Element("Group", canvas, {50, 50});
    auto& opacity = group.Add<engine::Opacity>();
    Element("Button", group, {50, 50}).Add<TouchListener>();
    opacity.alpha = 0.1f;
    Do(FingerAction::Down, {50, 50});
    EXPECT_EQ(Heard(), "Button.down ");
    Do(FingerAction::Up, {50, 50});
    Heard();
    opacity.alpha = 0;
    Do(FingerAction::Down, {50, 50});
    EXPECT_FALSE(IsTaken());
}

TEST_F(Touches, SmallButtonsAreTappedBesideThem) {
    float& dpi = Device::Current().dpi;
    const float usual = std::exchange(dpi, 40.f);  // 7 mm are 11 pixels
    auto small = [&](const char* name, SceneObject& parent, Vec2 at) -> SceneObject& {
        SceneObject& button = Element(name, parent, at);
        button.Get<engine::UIRectangle>()->SetSizeDelta({43.2f, 43.2f});  // 4 pixels
        button.Add<TouchListener>();
        return button;
    };
    auto tapped = [&](Vec2 at) {
        Do(FingerAction::Down, at), Do(FingerAction::Up, at);
        std::string heard = Heard();
        return heard.substr(0, heard.find('.'));
    };
    SceneObject& card = Element("Card", canvas, {130, 50});
    card.Add<TouchListener>();
    SceneObject& plate = Element("Plate", canvas, {150, 50});
    small("OnCard", card, {130, 50});
    small("Close", canvas, {50, 50});
    small("Next", canvas, {59, 50});
    small("BesideCard", canvas, {117, 50});
    small("Hidden", plate, {152, 50});
    Element("Cover", canvas, {156, 50});

    struct {
        Vec2 at;
        const char* hearer;
    } cases[] = {{{50, 50}, "Close"},   {{45, 50}, "Close"},          {{50, 55}, "Close"},
                 {{44, 50}, ""},        {{54, 50}, "Close"},          {{55, 50}, "Next"},  // the nearest
                 {{121, 50}, "Card"},   {{118.5f, 50}, "BesideCard"},                      // who is hit
                 {{134, 50}, "OnCard"}, {{137, 50}, "Card"},          {{145, 50}, ""}};
    for (auto& test : cases) EXPECT_EQ(tapped(test.at), test.hearer) << test.at.x;

    engine::Touches::hitsRoom = [](Vec2 at) { return at.x < 48; };
    EXPECT_EQ(tapped({45, 50}), "");
    Do(FingerAction::Down, {50, 50}), Do(FingerAction::Up, {45, 50});
    EXPECT_EQ(Heard(), "Close.down Close.up Close.click ") << "the finger is the button's already";
    engine::Touches::hitsRoom = nullptr;
    dpi = 0;
    EXPECT_EQ(tapped({53, 50}), "") << "on a screen of unknown size";
    dpi = usual;
}

TEST_F(Touches, ScreenCanvasesLieInFront) {
    Element("Room", canvas, {50, 50}).Add<TouchListener>();
    SceneObject& popup = SceneObject::Create("Popup");
    popup.Add<engine::Canvas>().place = CanvasPlace::Screen;
    popup.Add<engine::TouchReceiver>();
    Frame();
    SceneObject& button = Element("Close", popup, {0, 0});
    button.Place().SetWorldPosition({50, 50, 0});
    button.Add<TouchListener>();
    camera.Place().SetPosition({3, 3, -32000});
    Do(FingerAction::Down, {50, 50});
    EXPECT_EQ(Heard(), "Close.down ");
}

}
template struct Registered<engine::tests::TouchListener>;
