#include "game/behaviours/actions/FsmVarTransferCaller.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/SaveFlags.h"

std::vector<Ref<FsmVarTransferCaller>> FsmVarTransferCaller::instances;

FsmVarTransferCaller::FsmVarTransferCaller() { hideFlags = NotSavedFlags; }

void FsmVarTransferCaller::Wake() {
    Owner().AllOn(fsms);
    instances.emplace_back(this);
}

void FsmVarTransferCaller::OnDestroyed() {
    std::erase_if(instances, [this](const Ref<FsmVarTransferCaller>& each) { return !each || each.Get() == this; });
}

void FsmVarTransferCaller::CallAll(const std::string& eventName) {
    const auto callers = instances;  // an answer may make or destroy some
    for (const Ref<FsmVarTransferCaller>& caller : callers)
        if (caller) caller->CallEvent(eventName);
}

void FsmVarTransferCaller::CallEvent(const std::string& eventName) {
    for (const Ref<StateMachine>& fsm : fsms)
        if (fsm) fsm->SendEvent(eventName);
}

void FsmVarTransferCaller::Describe(TypeBuilder<FsmVarTransferCaller>& type) {
    type.Name("Game", "FsmVarTransferCaller");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<FsmVarTransferCaller>;
