#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Marks an object whose machines answer when another machine asks for values. The action `FsmVarTransfer` adds
/// it anew each time its machine wakes, so no save holds one.
class FsmVarTransferCaller : public Component {
public:
    FsmVarTransferCaller();

    static void CallAll(const std::string& eventName);  // in the order of waking
    void CallEvent(const std::string& eventName);

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    static std::vector<Ref<FsmVarTransferCaller>> instances;
    std::vector<Ref<StateMachine>> fsms;

    static void Describe(TypeBuilder<FsmVarTransferCaller>& type);
    friend TypeAccess;
};
