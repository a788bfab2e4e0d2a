#pragma once
#include "game/core/handles/RefCounter.h"
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;
class ScriptableHandle;

/// Speeds up loading until the boot scene goes.
class FramerateActivationBootStep : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;

protected:
    void OnDestroyed() override;

private:
    Ref<ScriptableHandle> _increaseFramerate;  // saved
    RefCounter::Handle _increaseFramerateHandle;
    int _order = 0;  // saved

    static void Describe(TypeBuilder<FramerateActivationBootStep>& type);
    friend TypeAccess;
};
