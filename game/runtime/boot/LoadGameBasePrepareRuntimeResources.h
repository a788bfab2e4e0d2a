#pragma once
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;

/// Opens the pack with the rooms' pictures. Without one the game goes on, and rooms show what the scene holds.
class LoadGameBasePrepareRuntimeResources : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;

private:
    int _order = 0;  // saved

    static void Describe(TypeBuilder<LoadGameBasePrepareRuntimeResources>& type);
    friend TypeAccess;
};
