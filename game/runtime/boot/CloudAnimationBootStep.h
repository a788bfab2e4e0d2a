#pragma once
#include "engine/scene/tasks/CancelSource.h"
#include "game/runtime/boot/BootStepBase.h"

class ActivateSceneBootStep;
class BootRunner;
class LoadSceneBootStep;
class SplashAnimation;

/// Plays the splash while the game scene loads, and ends when the splash has.
class CloudAnimationBootStep : public BootStepBase {
public:
    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;
    bool CanLoad() { return _canLoad; }  // its gate at the activation step
    void OnFinishedAnimation();

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    int _order = 0;  // saved
    bool _canLoad = false, _canContinue = false;
    Ref<LoadSceneBootStep> _loadSceneBootStep;          // saved
    Ref<ActivateSceneBootStep> _activateSceneBootStep;  // saved
    Ref<SplashAnimation> _splashAnimation;              // saved
    Ref<SceneObject> _progressCanvas;                   // saved
    Ref<AudioSource> _audioSource;                      // saved
    CancelSource _cancellationTokenSource;

    static void Describe(TypeBuilder<CloudAnimationBootStep>& type);
    friend TypeAccess;
};
