#include "game/runtime/boot/SplashAnimation.h"
#include "engine/animation/TweenAnimation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTarget.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/TexturePicture.h"

void SplashAnimation::Wake() { Owner().AllBelow(_animations, Inactive::Include); }
void SplashAnimation::OnDestroyed() { Release(); }
bool SplashAnimation::IsPlaying() const { return _renderTexture; }

void SplashAnimation::Play() {
    if (IsPlaying()) return;
    _renderTexture = RenderTarget::Create(1, 1);
    if (_rawImage) _rawImage->texture = _renderTexture;
    Update();
    for (const Ref<TweenAnimation>& animation : _animations)
        if (animation) animation->Play();
    _count = 0;
    if (!_completedAnimation) return;
    for (TweenEntry& entry : _completedAnimation->entries) {
        if (entry.Loops()) continue;
        entry.OnCompleted.Add(this, &SplashAnimation::TweenComplete);
        ++_count;
    }
}

void SplashAnimation::Update() {
    if (!_renderTexture) return;
    const Vec2 size = Device::Current().screen;
    _renderTexture->Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    if (_camera) _camera->SetTarget(_renderTexture);
}

void SplashAnimation::TweenComplete() {
    if (--_count != 0) return;
    DestroyNow(&Owner());
    FinishedAnimation.Raise();  // its memory lasts until the end of the frame
}

void SplashAnimation::Release() {
    if (!_renderTexture) return;
    if (_camera) _camera->SetTarget(nullptr);
    if (_rawImage) _rawImage->texture = nullptr;
    DestroyNow(_renderTexture);
    _renderTexture = nullptr;
}

void SplashAnimation::Describe(TypeBuilder<SplashAnimation>& type) {
    type.Name("Game", "SplashAnimation");
    type.Base<Component>();
    type.Event("FinishedAnimation", &SplashAnimation::FinishedAnimation);
    type.Field("_completedAnimation", &SplashAnimation::_completedAnimation);
    type.Field("_rawImage", &SplashAnimation::_rawImage);
    type.Field("_camera", &SplashAnimation::_camera);
}
template struct Registered<SplashAnimation>;
