#include <algorithm>
#include <gtest/gtest.h>
#include <unistd.h>
#include <utility>
#include "engine/animation/StateAction.h"
#include "engine/animation/StateMachine.h"
#include "engine/animation/Var.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"

using namespace engine;

namespace {

std::string noted;  // what the actions did, in order

/// Notes its steps; finishes, or sends an event, in the one that it is told.
class NotingAction : public StateAction {
public:
    std::string name, finishIn, sendIn, event;
    Var<int> number;

    static void Describe(TypeBuilder<NotingAction>& type) {
        type.Name("Tests", "Noting");
        type.Base<StateAction>();
        type.Field("name", &NotingAction::name);
        type.Field("finishIn", &NotingAction::finishIn);
        type.Field("sendIn", &NotingAction::sendIn);
        type.Field("event", &NotingAction::event);
        type.Field("number", &NotingAction::number);
    }

protected:
    void Enter() override { Do("enter"); }
    void Frame() override { Do("frame"); }
    void LateFrame() override { Do("late"); }
    void Exit() override { Do("exit"); }

private:
    void Do(const std::string& step) {
        noted += name + " " + step + ", ";
        number.Set(number.Get() + 1);
        if (finishIn == step) Finish();
        if (sendIn == step) SendEvent(event);
    }
};

class Gate : public Component {
public:
    int taps = 0;
    float width = 3;
    Color paint;
    void Tap() { ++taps; }
    void Vanish() { DestroyNow(&Owner()); }

    static void Describe(TypeBuilder<Gate>& type) {
        type.Name("Tests", "Tests.StateMachine.Gate");
        type.Base<Component>();
        type.Field("width", &Gate::width);
        type.Field("paint", &Gate::paint);
        type.Method("Tap", &Gate::Tap);
        type.Method("Vanish", &Gate::Vanish);
    }
};

struct MachineRules : testing::Test, Tracked {
    std::string folder = testing::TempDir() + "machines-" + std::to_string(getpid());
    std::vector<std::string> before = Files::ContentFolders(), lines;
    SceneObject& object = SceneObject::Create("Safe");
    Ref<SceneObject> alive = &object;
    Gate& gate = object.Add<Gate>();
    StateMachine* machine = nullptr;

    MachineRules() {
        Log::OnLine.Add(this, &MachineRules::Note);
        noted.clear();
    }
    ~MachineRules() override {
        DestroyNow(alive);
        Files::UseContentFolders(before);
        Files::DeleteFolder(folder);
    }
    void Note(const LogLine& line) { lines.push_back(line.text); }

    StateMachine& Run(const std::string& text, bool starts = true) {
        static int number = 0;
        const std::string name = "Machine" + std::to_string(++number);
        Files::CreateFolder(folder + "/machines");
        Files::Replace(folder + "/machines/" + name + ".json", text);
        Files::UseContentFolders({folder + std::string(static_cast<size_t>(number), '/')});
        object.SetActive(false);
        machine = &object.Add<StateMachine>();
        machine->machine = name;
        object.SetActive(true);
        if (starts) FrameLoop::Step(1);
        return *machine;
    }
    std::string Noted() { return std::exchange(noted, {}); }
};

const char* const safe = R"({"start": "closed", "variables": {"isEqual": false},
    "states": {
        "closed": {"on": {"OnTrigger": "check"}},
        "check": {"actions": [{"type": "Compare", "a": "$isEqual", "b": true, "equal": "yes"}], "on": {"yes": "open"}, "finished": "closed"},
        "open": {"actions": [{"type": "CallMethod", "method": "Tap"}]}}})";

}

template struct Registered<NotingAction>;
template struct Registered<Gate>;

TEST_F(MachineRules, SafeAsksForTheNumberWhenItIsTriggered) {
    auto& late = Run(safe);
    late.SendEvent("OnTrigger");
    late.Set("isEqual", true);
    EXPECT_EQ(late.State(), "closed");
    EXPECT_EQ(gate.taps, 0);
    late.SendEvent("OnTrigger");  // now it was told before
    EXPECT_EQ(late.State(), "open");
    EXPECT_EQ(gate.taps, 1);
    late.SendEvent("OnTrigger");  // not listed, as is nothing
    late.SendEvent("");
    EXPECT_EQ(late.State(), "open");
    EXPECT_TRUE(lines.empty()) << lines[0];
}

TEST_F(MachineRules, LeavesAtOnceAndCallsOnlyWhoWasThere) {
    Run(R"({"start": "a", "states": {
        "a": {"actions": [{"type": "Noting", "name": "A1", "sendIn": "enter", "event": "go"}, {"type": "Noting", "name": "A2"}], "on": {"go": "b"}},
        "b": {"actions": [{"type": "Noting", "name": "B1", "finishIn": "enter"}, {"type": "Noting", "name": "B2", "finishIn": "late"},
                          {"type": "Noting", "name": "B3", "sendIn": "exit", "event": "again"}], "on": {"back": "c", "again": "a"}},
        "c": {}}})");
    EXPECT_EQ(Noted(), "A1 enter, A1 exit, B1 enter, B2 enter, B3 enter, ");
    FrameLoop::Step(2);
    EXPECT_EQ(Noted(), "B2 frame, B3 frame, B2 late, B3 late, B3 frame, B3 late, ");
    EXPECT_TRUE(lines.empty());
    machine->SendEvent("back");
    EXPECT_EQ(Noted(), "B1 exit, B2 exit, B3 exit, ");
    EXPECT_EQ(machine->State(), "c");
    EXPECT_EQ(lines.size(), 1u);  // "again" came too late
}

TEST_F(MachineRules, GoesOnWhenAllHaveFinished) {
    Run(R"({"start": "a", "variables": {"count": 5}, "states": {
        "a": {"actions": [{"type": "Wait", "seconds": 0.5}, {"type": "Noting", "name": "A", "finishIn": "enter", "number": "$count"}], "finished": "b"},
        "b": {"finished": "c"},
        "c": {"actions": [{"type": "SetVariable", "variable": "$count", "value": 40}, {"type": "SetField", "field": "Gate.width", "value": "$count"}]}}})");
    FrameLoop::Step(29);
    EXPECT_EQ(machine->State(), "a");
    EXPECT_EQ(machine->Get<int>("count"), 6);
    FrameLoop::Step(1);
    EXPECT_EQ(machine->State(), "c");
    EXPECT_EQ(gate.width, 40);
}

TEST_F(MachineRules, AColourFieldTakesAText) {
    Run(R"({"start": "a", "states": {
        "a": {"actions": [{"type": "SetField", "field": "Gate.paint", "value": "#ff00ff"}], "on": {"go": "b"}},
        "b": {"actions": [{"type": "SetField", "field": "Gate.paint", "value": "pink"}]}}})");
    EXPECT_EQ(gate.paint, Color(1, 0, 1));
    machine->SendEvent("go");
    EXPECT_EQ(gate.paint, Color(1, 0, 1));
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("is no colour"), std::string::npos);
}

TEST_F(MachineRules, GoingRoundInCirclesSwitchesItOff) {
    Run(R"({"start": "a", "states": {"a": {"finished": "b"}, "b": {"finished": "a"}}})");
    EXPECT_FALSE(machine->IsEnabled());
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find(machine->machine), std::string::npos);
    FrameLoop::Step(2);
    EXPECT_EQ(lines.size(), 1u);
}

TEST_F(MachineRules, FreezesWhileInactive) {
    Run(R"({"start": "a", "states": {"a": {"actions": [{"type": "Wait", "seconds": 0.1}], "on": {"go": "b"}, "finished": "c"}, "b": {}, "c": {}}})");
    FrameLoop::Step(3);
    object.SetActive(false);
    machine->SendEvent("go");
    FrameLoop::Step(10);
    object.SetActive(true);
    FrameLoop::Step(2);
    EXPECT_EQ(machine->State(), "a");
    FrameLoop::Step(1);
    EXPECT_EQ(machine->State(), "c");
}

TEST_F(MachineRules, EarlyEventsFindItInItsFirstState) {
    Run(R"({"start": "a", "states": {"a": {"actions": [{"type": "Noting", "name": "A"}], "on": {"go": "b"}},
                                     "b": {"actions": [{"type": "Noting", "name": "B"}]}}})",
        false);
    EXPECT_EQ(machine->State(), "");
    machine->SendEvent("go");
    EXPECT_EQ(machine->State(), "b");
    FrameLoop::Step(1);
    EXPECT_EQ(Noted(), "A enter, A exit, B enter, B frame, B late, ");
    machine->SetState("b");  // anew
    machine->SetState("nowhere");
    EXPECT_EQ(Noted(), "B exit, B enter, ");
    EXPECT_EQ(lines.size(), 1u);
}

TEST_F(MachineRules, DyingInAnActionEndsIt) {
    Run(R"({"start": "a", "states": {"a": {"on": {"go": "b"}},
        "b": {"actions": [{"type": "CallMethod", "method": "Vanish"}, {"type": "Noting", "name": "B"}], "finished": "a"}}})");
    machine->SendEvent("go");
    EXPECT_EQ(Noted(), "");
    FrameLoop::Step(2);
    EXPECT_TRUE(lines.empty()) << lines[0];
}

TEST_F(MachineRules, MistakesAreReportedOnceWithTheirPlace) {
    Run(R"({"start": "a", "variables": {"count": 5}, "states": {
        "a": {"actions": [{"type": "Waits"}, {"type": "Wait", "seconds": "long"}, {"type": "Wait", "seconds": "$count"}, {"type": "Wait", "hours": 1},
                          {"type": "SetField", "field": "Gate.height"}], "on": {"go": "nowhere"}},
        "b": {"actions": {}, "colour": 3}}})");
    for (const char* place :
         {"/states/a/on/go", "/states/a/actions/0/type", "/states/a/actions/1/seconds", "/states/a/actions/2/seconds",
          "/states/a/actions/3/hours", "/states/a/actions/4/field", "/states/b/colour"})
        EXPECT_EQ(std::ranges::count_if(lines, [&](const std::string& line) { return line.find(place) != line.npos; }),
                  1)
            << place;
    const size_t count = lines.size();
    SceneObject& other = SceneObject::Create("Other");
    other.Add<engine::StateMachine>().machine = machine->machine;
    FrameLoop::Step(2);
    EXPECT_EQ(lines.size(), count);
    DestroyNow(&other);
}
