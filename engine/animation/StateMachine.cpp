#include "engine/animation/StateMachine.h"
#include <algorithm>
#include <utility>
#include "engine/animation/MachineFile.h"
#include "engine/animation/StateAction.h"
#include "engine/core/Clock.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Everything that may change the state stands inside of one. They nest, and the outermost one counts.
class StateMachine::Call {
public:
    explicit Call(StateMachine& machine) : machine(machine) { ++machine.calls; }
    ~Call() {
        if (--machine.calls == 0) machine.changes = 0;
    }
    Call(const Call&) = delete;

private:
    StateMachine& machine;
};

StateVariables& StateMachine::Known() {
    if (file || machine == soughtFor) return variables;
    soughtFor = machine;
    file = Assets::Load<MachineFile>(machine);
    if (file) file->Complete(variables);
    else Log::Error("There is no state machine \"" + machine + "\".", this);
    return variables;
}

bool StateMachine::Runs() const {
    return !actions.empty() && IsEnabled() && Owner().IsActiveInHierarchy() && IsAlive();
}

void StateMachine::Wake() {
    Known();
    if (!file) return;
    actions = file->CreateActions(*this);
    for (auto& ofState : actions)
        for (StateAction* action : ofState) {
            action->machine = this;
            Run(*action, &StateAction::Wake);
        }
}

void StateMachine::OnEnabled() {
    if (wanted >= 0 && current >= 0) Begin();
}

void StateMachine::Start() {
    if (current < 0) Begin();
}

void StateMachine::Begin() {
    if (!Runs()) return;
    Call call(*this);
    ChangeTo(wanted >= 0 ? std::exchange(wanted, -1) : file->Start());
}

const std::string& StateMachine::State() const {
    static const std::string none;
    const int state = wanted >= 0 ? wanted : current;
    return state >= 0 ? file->States()[static_cast<size_t>(state)].name : none;
}

void StateMachine::SetState(const std::string& state) {
    Known();
    const int next = file ? file->Find(state) : -1;
    if (next < 0) return Log::Warning("The machine \"" + machine + "\" has no state \"" + state + "\".", this);
    wanted = next;
    if (Runs()) Begin();
}

void StateMachine::SendEvent(const std::string& event) {
    if (event.empty() || !Runs()) return;
    Call call(*this);
    if (current < 0) Begin();
    if (isLeaving)
        return Log::Warning(machine + ": \"" + event + "\" came while a state was being left, and is dropped.", this);
    if (current < 0) return;
    const auto& on = file->States()[static_cast<size_t>(current)].on;
    const auto next = std::ranges::find(on, event, &std::pair<std::string, int>::first);
    if (next != on.end()) ChangeTo(next->second);
}

void StateMachine::ChangeTo(int next) {
    if (isLeaving)
        return Log::Warning(machine + ": a change of state came while one was being left, and is dropped.", this);
    if (++changes > 100) {
        Log::Error(machine + ": goes round in circles at \"" + State() + "\" and is switched off.", this);
        return SetEnabled(false);
    }
    if (current >= 0) {
        isLeaving = true;
        for (StateAction* action : actions[static_cast<size_t>(current)])
            if (std::exchange(action->isEntered, false) && IsAlive()) Run(*action, &StateAction::Exit);
        isLeaving = false;
    }
    if (!IsAlive()) return;
    current = next;
    ++entry;
    enteredIn = Clock::Frame();
    SetResting(false);
    for (StateAction* action : actions[static_cast<size_t>(current)]) action->isFinished = false;
    Step(&StateAction::Enter);
}

/// An action may change the state in any step. The others are then neither entered nor stepped.
void StateMachine::Step(void (StateAction::*step)()) {
    const int64_t mine = entry, outer = std::exchange(stepping, mine);
    for (StateAction* action : actions[static_cast<size_t>(current)]) {
        if (step == &StateAction::Enter) action->isEntered = true;
        else if (action->isFinished) continue;
        Run(*action, step);
        if (entry != mine) break;
    }
    stepping = outer;
    if (entry == mine) GoOnWhenFinished();
}

void StateMachine::Run(StateAction& action, void (StateAction::*step)()) {
    try {
        (action.*step)();
    } catch (...) {
        Log::Exception(machine + ": " + TextOf(std::current_exception()), this);
    }
}

void StateMachine::GoOnWhenFinished() {
    if (current < 0 || stepping == entry || !Runs()) return;
    const int next = file->States()[static_cast<size_t>(current)].finished;
    const auto& all = actions[static_cast<size_t>(current)];
    if (next < 0 || !std::ranges::all_of(all, [](const StateAction* action) { return action->isFinished; })) return;
    Call call(*this);
    ChangeTo(next);
}

void StateMachine::Update() {
    if (current < 0 || enteredIn == Clock::Frame()) return;
    Call call(*this);
    Step(&StateAction::Frame);
}

void StateMachine::LateUpdate() {
    if (current < 0 || enteredIn == Clock::Frame()) return;
    Call call(*this);
    Step(&StateAction::LateFrame);
    if (WaitsForEvents()) SetResting(true);
}

bool StateMachine::WaitsForEvents() const {
    return current >= 0 && enteredIn != Clock::Frame() &&
           std::ranges::all_of(actions[static_cast<size_t>(current)], [](const StateAction* action) {
               return action->isFinished || !(action->hasFrame || action->hasLateFrame);
           });
}

void StateMachine::OnDestroyed() {
    ++entry;
    current = -1;
    for (auto& ofState : actions)
        for (StateAction* action : ofState) DestroyNow(action);
}

void StateMachine::WarnMissing(const std::string& variable) const {
    Log::Warning("The machine \"" + machine + "\" has no variable \"" + variable + "\" of that kind.", this);
}

void StateMachine::Describe(TypeBuilder<StateMachine>& type) {
    type.Name("Engine", "StateMachine");
    type.Base<Component>();
    type.Field("machine", &StateMachine::machine);
    type.Field("variables", &StateMachine::variables);
    type.Method("SendEvent", &StateMachine::SendEvent);
    type.Method("SetState", &StateMachine::SetState);
    type.Method("State", &StateMachine::State);
}

}

template struct Registered<engine::StateMachine>;
