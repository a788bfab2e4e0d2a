#pragma once
#include "game/core/handles/HandleExecuteAction.h"

/// Loose things stop in the air.
class HandleDisablePhysics : public HandleExecuteAction {
protected:
    void Do() override;
    void Undo() override;

private:
    static void Describe(TypeBuilder<HandleDisablePhysics>& type);
    friend TypeAccess;
};
