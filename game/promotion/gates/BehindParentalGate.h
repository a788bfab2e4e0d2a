#pragma once
#include <memory>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/saving/popups/IParentalControl.h"

class BlueprintProvider;
class ParentalViewSystem;

/// Lets something happen only after a grown-up has passed a gate. The scene needs a `ParentalViewLoader`.
class BehindParentalGate : public Component, public IParentalControl {
public:
    Event<> OnPassed;
    Ref<BlueprintProvider> gate;  // whatever stands before the ways out of the app

    void Ask() { Show(nullptr); }
    void Show(std::function<void()> action) override { AskAsync(std::move(action)); }
    void Hide() override;

private:
    std::shared_ptr<ParentalViewSystem> asked;  // while its gate is up

    Task<> AskAsync(std::function<void()> action);

    static void Describe(TypeBuilder<BehindParentalGate>& type);
    friend TypeAccess;
};
