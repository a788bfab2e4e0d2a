#pragma once
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;

/// Shows a picture for a while and fades it out.
class FadeImageBootStep : public BootStepBase {
public:
    int DelayMilliseconds = 1500;
    float FadeDuration = 0;
    Ref<Picture> Image;

    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;

protected:
    void Wake() override;

private:
    int _order = 0;  // saved

    static void Describe(TypeBuilder<FadeImageBootStep>& type);
    friend TypeAccess;
};
