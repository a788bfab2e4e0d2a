#pragma once
#include "game/core/handles/HandleExecuteAction.h"

/// Loading gets the time between frames. The game's steps stay 60 a second.
class HandleFramerateIncrease : public HandleExecuteAction {
protected:
    void Do() override;
    void Undo() override;

private:
    int _framerate = 0;

    static void Describe(TypeBuilder<HandleFramerateIncrease>& type);
    friend TypeAccess;
};
