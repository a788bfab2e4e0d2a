#pragma once
#include "game/behaviours/actions/InstantAction.h"

/// An action that, with `everyFrame`, does its work again in each frame of its state instead of finishing.
class RepeatableAction : public InstantAction {
public:
    Var<bool> everyFrame = false;

protected:
    void Enter() override;
    void Frame() override { Enter(); }

private:
    static void Describe(TypeBuilder<RepeatableAction>& type);
    friend TypeAccess;
};
