#pragma once
#include "engine/scene/SceneLoad.h"
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;

/// Starts loading the game scene and holds it back. Does not wait for it.
class LoadSceneBootStep : public BootStepBase {
public:
    int SceneIndexToLoad = 1;

    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;
    Ref<engine::SceneLoad> SceneLoad() const { return _sceneLoad; }  // none before the step ran

private:
    int _order = 0;  // saved
    Ref<engine::SceneLoad> _sceneLoad;

    static void Describe(TypeBuilder<LoadSceneBootStep>& type);
    friend TypeAccess;
};
