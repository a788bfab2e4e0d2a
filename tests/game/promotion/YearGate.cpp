#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/device/Fingers.h"
#include "engine/device/Keyboard.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "game/promotion/gates/ParentalGateBirthYear.h"
#include "game/runtime/texts/UserInterfaceTranslator.h"
#include "tests/game/promotion/PromotionFixture.h"

namespace {
/// The shipped gate, and a finger on its keys.
class YearGate : public PromotionFixture {
protected:
    Ref<ParentalGateBirthYear> gate;
    std::optional<Task<bool>> show;

    YearGate() {
        Device::Current().date = "2026-05-01";
        Device::Start("");
    }
    ~YearGate() override {
        Fingers::CancelAll();
        Close();
        Device::Current().date = "";
        Device::Start("");
    }

    void Open() {
        Close();
        gate = Copy(*Assets::Load<SceneObject>("YearGate")).Get<ParentalGateBirthYear>();
        show = gate->ShowAsync({});
        FrameLoop::Step(20);
    }
    void Close() {
        if (gate) DestroyNow(&gate->View());
        FrameLoop::Step(2);
    }
    bool HasPassed() const { return show->IsDone() && !show->IsCancelled() && show->Result(); }

    /// With so many frames until the next tap. Answers whether a year was complete.
    bool Tap(const Button& key, int frames) {
        const Vec2 at = key.Place().WorldPosition();
        const bool wasAwake = gate->_clearButton->interactable;
        Fingers::Feed({0, FingerAction::Down, at});
        FrameLoop::Step(2);
        Fingers::Feed({0, FingerAction::Up, at});
        FrameLoop::Step(1);
        const bool isComplete = wasAwake && !gate->_clearButton->interactable;
        FrameLoop::Step(frames - 3);
        return isComplete;
    }
    /// Until the keys are awake again.
    void Type(const std::string& year, int frames) {
        for (char digit : year)
            if (gate) Tap(*gate->_clickableButtons.at(static_cast<size_t>(digit - '0')), frames);
        for (int rest = 30; rest > 0 && gate && !gate->_clearButton->interactable; --rest) FrameLoop::Step(1);
    }
    bool WantsYearAgain() const { return gate && gate->_question->Key() == gate->_onceMore; }
    /// The worst case: of taps all over the screen, one in ten hits a key, and some close the gate.
    bool TapAnyKey(int frames) {
        const int digit = Chance().Between(0, 10);
        return Tap(digit == 10 ? *gate->_clearButton : *gate->_clickableButtons.at(static_cast<size_t>(digit)), frames);
    }
};
}

TEST_F(YearGate, OpensWhenTheSameRightYearIsTypedTwice) {
    const std::pair<std::vector<int>, bool> cases[] = {{{1980, 1980}, true},
                                                       {{1926, 1926}, true},
                                                       {{2008, 2008}, true},
                                                       {{1925, 1925, 1925}, false},
                                                       {{2009, 2009, 2009}, false},
                                                       {{1980}, false},
                                                       {{1980, 1981}, false},
                                                       {{1980, 1981, 1980}, false},
                                                       {{1980, 2015, 1980}, false},
                                                       {{1890, 1980, 1980}, true},
                                                       {{1980, 1890, 1980, 1980}, true}};
    for (const auto& [years, opens] : cases) {
        Open();
        const double before = Clock::Now();
        for (int year : years) Type(std::to_string(year), 40);  // a grown-up's pace
        FrameLoop::Step(60);
        EXPECT_EQ(HasPassed(), opens) << testing::PrintToString(years);
        if (years.size() == 2) {
            EXPECT_LT(Clock::Now() - before, 7.5);
        }
    }
}

TEST_F(YearGate, WhoTypesOnAtOnceLosesNoDigit) {
    for (int frames : {4, 9, 15, 24}) {
        Open();
        Type("19801980", frames);
        FrameLoop::Step(60);
        EXPECT_TRUE(HasPassed()) << "with a tap every " << frames << " frames";
    }
}

TEST_F(YearGate, TakesAKeyboardAsItTakesFingers) {
    const std::pair<const char*, bool> cases[] = {{"19801980", true},    {"197\b80 1980", true}, {"20152015", false},
                                                  {"19801981", false},   {"198019801", false},   {"19801980 ", false},
                                                  {"19801980\b", false}, {"1980", false}};
    for (const auto& [keys, opens] : cases) {
        Open();
        for (const char* key = keys; *key; ++key) {
            Keyboard::Press(*key);
            FrameLoop::Step(24);
        }
        FrameLoop::Step(60);
        EXPECT_EQ(HasPassed(), opens) << testing::PrintToString(keys);
    }
}

TEST_F(YearGate, RandomTapsPassLessThanOnceInAThousandHours) {
    Open();
    int rightYears = 0;  // of 10,000
    for (int year = 1800; year < 2200 && gate; ++year) {
        Type(std::to_string(year), 4);
        if (!WantsYearAgain()) continue;
        ++rightYears;
        Type("0000", 4);
    }
    EXPECT_EQ(rightYears, 83);

    for (float pace : {0.1f, 0.2f, 0.35f, 0.5f, 0.7f, 0.85f, 1.f, 1.3f, 1.6f, 2.f, 3.f}) {
        const int frames = Clock::Frames(pace);
        Open();
        for (int i = 0; i < 2; ++i) Type("1980", frames);
        for (int i = 0; i < 10 && gate; ++i) TapAnyKey(frames);
        if (!HasPassed()) continue;  // whoever goes on tapping at this pace never gets through

        Open();
        constexpr int Minutes = 10;
        int years = 0;
        for (int at = 0; at < Minutes * 3600 && gate; at += frames) years += TapAnyKey(frames);
        ASSERT_TRUE(gate);
        const double inThousandHours = years * 60. / Minutes * 1000;
        EXPECT_LT(inThousandHours * rightYears / 1e8, 1) << "at a tap every " << pace << " s";
    }
}
