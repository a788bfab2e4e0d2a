#include "engine/animation/StateAction.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

SceneObject& StateAction::Owner() const { return machine->Owner(); }

void StateAction::Finish() {
    if (!isEntered || isFinished) return;
    isFinished = true;
    machine->GoOnWhenFinished();
}

void StateAction::SendEvent(const std::string& event) { machine->SendEvent(event); }

void StateAction::Warn(const std::string& text) const { Log::Warning(machine->machine + ": " + text, machine); }

void StateAction::Fail(const std::string& text) const { Log::Error(machine->machine + ": " + text, machine); }

void StateAction::Describe(TypeBuilder<StateAction>& type) {
    type.Name("Engine", "StateAction");
    type.Base<Object>();
}

}

template struct Registered<engine::StateAction>;
