#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class ParentalViewLoader;

/// Lets something happen in the game only after a grown-up has passed a gate.
class BehindParentalGate : public Component {
public:
    Event<> OnPassed;
    Ref<ParentalViewLoader> _parentalViewLoader;

    void Ask() { AskAsync(); }

private:
    Task<> AskAsync();

    static void Describe(TypeBuilder<BehindParentalGate>& type);
    friend TypeAccess;
};
