#pragma once
#include <vector>
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;

/// Wakes objects that must not be there earlier.
class SceneObjectActivationBootStep : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;

private:
    int _order = 0;                                             // saved
    std::vector<Ref<SceneObject>> _lazyInitializeSceneObjects;  // saved

    static void Describe(TypeBuilder<SceneObjectActivationBootStep>& type);
    friend TypeAccess;
};
