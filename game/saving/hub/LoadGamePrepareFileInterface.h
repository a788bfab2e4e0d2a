#pragma once
#include <string>
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;

/// Waits, as long as it takes, until shared files can be reached.
class LoadGamePrepareFileInterface : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;
    static std::string GetSharingPathInternal();

private:
    int _order = 0;                             // saved
    std::string _iosAppGroup = "group.tovrin";  // saved

    static void Describe(TypeBuilder<LoadGamePrepareFileInterface>& type);
    friend TypeAccess;
};
