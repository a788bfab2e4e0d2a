#pragma once
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;

/// Clears the splash away.
class TransitionBootStep : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;
    void SetAlpha(Graphic& graphic, float value);  // keeps the colour

private:
    int _order = 0;                     // saved
    Ref<SceneObject> _splashAnimation;  // saved

    static void Describe(TypeBuilder<TransitionBootStep>& type);
    friend TypeAccess;
};
