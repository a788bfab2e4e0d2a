#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class BlueprintProvider;

/// Lets something happen in the game only after a grown-up has passed a gate. The scene needs a `ParentalViewLoader`.
class BehindParentalGate : public Component {
public:
    Event<> OnPassed;
    Ref<BlueprintProvider> gate;  // whatever stands before the ways out of the app

    void Ask() { AskAsync(); }

private:
    Task<> AskAsync();

    static void Describe(TypeBuilder<BehindParentalGate>& type);
    friend TypeAccess;
};
