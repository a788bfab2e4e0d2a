#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

/// Writes the translation of a key into a text variable of a state machine.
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
