#pragma once
#include "engine/core/Question.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;
class LoadSceneBootStep;

/// Lets the loaded scene begin once it is ready, or earlier when every gate agrees.
class ActivateSceneBootStep : public BootStepBase {
public:
    Question<> CanLoad;

    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    int _order = 0;                             // saved
    Ref<LoadSceneBootStep> _loadSceneBootStep;  // saved
    CancelSource _cancellationTokenSource;

    static void Describe(TypeBuilder<ActivateSceneBootStep>& type);
    friend TypeAccess;
};
