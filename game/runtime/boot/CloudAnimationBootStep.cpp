#include "game/runtime/boot/CloudAnimationBootStep.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/tasks/CancelToken.h"
#include "game/runtime/boot/ActivateSceneBootStep.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/runtime/boot/LoadSceneBootStep.h"
#include "game/runtime/boot/SplashAnimation.h"

void CloudAnimationBootStep::Wake() {
    if (_progressCanvas) _progressCanvas->SetActive(false);
    if (_activateSceneBootStep) _activateSceneBootStep->CanLoad.Add(this, &CloudAnimationBootStep::CanLoad);
    if (_splashAnimation) _splashAnimation->FinishedAnimation.Add(this, &CloudAnimationBootStep::OnFinishedAnimation);
    _cancellationTokenSource = CancelSource();
}
void CloudAnimationBootStep::OnDestroyed() {
    if (_activateSceneBootStep) _activateSceneBootStep->CanLoad.Remove(this, &CloudAnimationBootStep::CanLoad);
    if (_splashAnimation)
        _splashAnimation->FinishedAnimation.Remove(this, &CloudAnimationBootStep::OnFinishedAnimation);
    _cancellationTokenSource.Cancel();
}
void CloudAnimationBootStep::OnFinishedAnimation() { _canContinue = true; }

Task<> CloudAnimationBootStep::RunAsync(Ref<BootRunner>) {
    CancelToken token = _cancellationTokenSource.Token();
    Ref<engine::SceneLoad> load = _loadSceneBootStep->SceneLoad();
    while (load->Progress() <= 0.1f) co_await NextFrame();
    if (!IsAlive()) co_return;  // the game was closed meanwhile
    if (_progressCanvas) _progressCanvas->SetActive(true);
    _splashAnimation->Play();
    if (_audioSource && _audioSource->Clip() && !_audioSource->IsPlaying()) _audioSource->Play();
    while (!_canContinue) co_await NextFrame(token);
    _canLoad = true;
}
void CloudAnimationBootStep::Describe(TypeBuilder<CloudAnimationBootStep>& type) {
    type.Name("Game", "CloudAnimationBootStep");
    type.Base<BootStepBase>();
    type.Field("_order", &CloudAnimationBootStep::_order);
    type.Field("_loadSceneBootStep", &CloudAnimationBootStep::_loadSceneBootStep);
    type.Field("_activateSceneBootStep", &CloudAnimationBootStep::_activateSceneBootStep);
    type.Field("_splashAnimation", &CloudAnimationBootStep::_splashAnimation);
    type.Field("_progressCanvas", &CloudAnimationBootStep::_progressCanvas);
    type.Field("_audioSource", &CloudAnimationBootStep::_audioSource);
}
template struct Registered<CloudAnimationBootStep>;
