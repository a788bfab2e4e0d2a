#pragma once
#include "game/core/resources/IResourceLoader.h"
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;

/// Opens the pack with the rooms' pictures. Without one the game goes on, and rooms show what the scene holds.
class LoadGameBasePrepareRuntimeResources : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;
    /// For a start that passes the boot scene by: takes the pack that the content build made, and waits for it.
    static void RunWithoutBoot();

private:
    int _order = 0;  // saved

    static Task<> TakeLoaderFrom(Ref<IResourceLoaderProvider> provider);
    static void Describe(TypeBuilder<LoadGameBasePrepareRuntimeResources>& type);
    friend TypeAccess;
};
