#include "engine/scene/frame/Steps.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TouchReceiver.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutElement.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/visibility/SharedGameCanvas.h"
#include "game/menus/buttons/ZDButtonListPopup.h"
#include "game/menus/buttons/ZDGoToCharacterBuilder.h"
#include "game/menus/widgets/UIPopUpBalloonCrossPromo.h"
#include "game/menus/widgets/ZDJoystick.h"
#include "game/menus/widgets/ZDValuesEnumerator.h"
#include "game/runtime/texts/UserInterfaceTranslator.h"
#include "game/saving/popups/LongPressButton.h"
#include "tests/game/Playroom.h"

/// A canvas over the playroom. Its elements are four units wide and high and stand in the middle of the view.
class MenuWidgets : public Playroom, public Tracked {
public:
    int heard = 0;
    Vec3 pull;

    void Count() { ++heard; }
    void CountSender(Object*) { ++heard; }
    void CountSelector(ZDValuesEnumerator*) { ++heard; }
    void NotePull(Vec3 value) { pull = value, ++heard; }

protected:
    SceneObject* canvas = nullptr;
    Vec2 middle;

    void SetUp() override {
        Playroom::SetUp();
        canvas = &SceneObject::Create("Canvas", root);
        canvas->Add<Canvas>();
        canvas->Add<TouchReceiver>();
        Step();
        middle = canvas->Place().WorldPosition();
    }

    SceneObject& Element(SceneObject* parent = nullptr) {
        SceneObject& element = SceneObject::Create("Element", parent ? parent : canvas);
        element.Add<UIRectangle>().SetSizeDelta({432, 432});
        element.Add<Picture>();
        return element;
    }

    void Tap(float x = 0) { Press(middle + Vec2{x, 0}), Lift(middle + Vec2{x, 0}); }

    ZDButtonListPopup& List() {
        auto& list = Element().Add<ZDButtonListPopup>();
        for (int i = 0; i < 3; ++i) list.elements.push_back(&Element(&list.Owner()).Add<LayoutElement>());
        return list;
    }

    static std::vector<float> Sizes(const ZDButtonListPopup& list) {
        std::vector<float> sizes;
        for (const auto& entry : list.elements) sizes.push_back(entry->preferredWidth);
        return sizes;
    }
};

TEST_F(MenuWidgets, AListPopsOpenToItsSizes) {
    struct Case {
        bool easesNeighbours;
        int inactive;
        std::vector<float> sizes;
    };
    for (const Case& each :
         {Case{false, -1, {140, 140, 100}}, {true, -1, {100, 100, 100}}, {true, 2, {100, 100, 100}}}) {
        ZDButtonListPopup& list = List();
        list.needExtraSetting = each.easesNeighbours;
        if (each.inactive >= 0) list.elements[each.inactive]->Owner().SetActive(false);
        list.Clicked();
        Step(60);
        EXPECT_EQ(Sizes(list), each.sizes);
        list.Clicked();
        Step(60);
        EXPECT_EQ(Sizes(list), std::vector<float>(3, 0));
        EXPECT_FALSE(list.elements[0]->Owner().Get<Picture>()->IsEnabled());
    }
}

TEST_F(MenuWidgets, AListWaitsForItsRivalAndClosesHalfAMinuteAfterItsLastUse) {
    ZDButtonListPopup &list = List(), &rival = List();
    rival.mustBeClosed = {&list};
    rival.onShow.Add(this, &MenuWidgets::Count);
    list.Show();
    Step(20 * 60);
    rival.Show();
    list.ChildPressed();
    Step(29 * 60);
    EXPECT_TRUE(list.IsVisible());
    EXPECT_FALSE(rival.IsVisible() || heard);
    Step(2 * 60);
    EXPECT_FALSE(list.IsVisible());
}

TEST_F(MenuWidgets, TheSelectorStepsAtItsEndsAndChoosesInTheMiddle) {
    auto& selector = Element().Add<ZDValuesEnumerator>();
    selector.selected.Add(this, &MenuWidgets::CountSelector);
    selector.SetLenght(3);
    for (auto [x, index] : {std::pair{-1.6f, 2}, {1.6f, 0}, {1.6f, 1}, {1.2f, 1}, {1.6f, 2}}) {
        Tap(x);
        EXPECT_EQ(selector.GetCurrentIndex(), index);
    }
    EXPECT_EQ(heard, 1);
    selector.SetLenght(2);
    EXPECT_EQ(selector.GetCurrentIndex(), 1);
    selector.SetLenght(0);
    selector.Left();
    EXPECT_EQ(selector.GetCurrentIndex(), 0);
}

TEST_F(MenuWidgets, ALongPressCountsOnceAndOnlyWhileTheFingerStays) {
    Element().Add<LongPressButton>().onLongPress.Add(this, &MenuWidgets::CountSender);
    for (auto [frames, slide, presses] : {std::tuple{54, 0.f, 0}, {200, 0.f, 1}, {200, 3.f, 0}}) {
        heard = 0;
        Press(middle);
        Move(middle, middle + Vec2{slide, 0});
        Step(frames);
        Lift(middle + Vec2{slide, 0});
        Step(60);
        EXPECT_EQ(heard, presses) << frames << " frames, slid " << slide;
    }
}

TEST_F(MenuWidgets, TheJoystickReportsTheSquareOfItsPullAndReturnsInSilence) {
    auto& stick = Element().Add<ZDJoystick>();
    stick.joystick = Element(&stick.Owner()).Get<UIRectangle>();
    stick.radius = 2;
    stick.dragged.Add(this, &MenuWidgets::NotePull);
    Press(middle + Vec2{1, 0});
    Step(60);
    EXPECT_NEAR(pull.x, 0.25, 0.01);
    Move(middle, middle + Vec2{0, -4});
    Step(60);
    EXPECT_NEAR(pull.y, -1, 0.01);
    Lift(middle + Vec2{0, -4});
    heard = 0;
    Step(90);
    EXPECT_EQ(heard, 0);
    EXPECT_NEAR(stick.joystick->Place().WorldPosition().y, middle.y, 0.01);
}

TEST_F(MenuWidgets, AMessageRunsOnlyItsLatestCallbackAndGoesWithAPause) {
    canvas->Add<SharedGameCanvas>();
    auto& popup = Element().Add<UIPopUpBalloonCrossPromo>();
    popup.icon = popup.Owner().Get<Picture>();
    popup.Ok = &Element(&popup.Owner()).Add<Button>();
    popup.Ok->Owner().Add<Label>();
    popup.Message = &popup.Ok->Owner().Add<UserInterfaceTranslator>();
    popup.ShowPopup("old", true, "ok", nullptr, [this] { heard += 10; });
    popup.ShowPopup("new", true, "ok", nullptr, [this] { heard += 1; });
    Step(40);
    Tap();
    EXPECT_EQ(heard, 1);
    EXPECT_FLOAT_EQ(popup.Place().Scale().x, 0.5f);
    Steps::Pause(true), Steps::Pause(false);
    EXPECT_FALSE(popup.Owner().IsActive());
}

TEST_F(MenuWidgets, TheBuilderButtonWorksAgainWhenItsSceneIsMissing) {
    SceneObject& button = Element();
    button.Add<Button>();
    button.Add<ZDGoToCharacterBuilder>();
    game->enableSharing = true;
    ZDSharing::Instance().onBeforeSave.Add(this, &MenuWidgets::Count);
    Tap(), Tap();
    EXPECT_EQ(heard, 2);
}
