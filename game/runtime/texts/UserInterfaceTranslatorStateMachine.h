#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

/// The same for a variable of a state machine.
class UserInterfaceTranslatorStateMachine : public ZDBehaviour {
public:
    Ref<StateMachine> comp;
    std::string variableName;
    std::string key;

protected:
    void Wake() override;
    void Start() override;

private:
    static void Describe(TypeBuilder<UserInterfaceTranslatorStateMachine>& type);
    friend TypeAccess;
};
