#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Marks an object whose machines answer when another machine asks for values. The action `FsmVarTransfer` adds it.
class FsmVarTransferCaller : public Component {
public:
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
