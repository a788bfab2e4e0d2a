#pragma once
#include <vector>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The splash, drawn by a camera of its own. It destroys itself when its end tweens are over; one of
/// those must not loop.
class SplashAnimation : public Component {
public:
    Event<> FinishedAnimation;

    bool IsPlaying() const;
    void Play();
    void Release();
    void TweenComplete();

protected:
    void Wake() override;
    void Update() override;
    void OnDestroyed() override;

private:
    Ref<TweenAnimation> _completedAnimation;  // saved; its tweens mark the end
    std::vector<Ref<TweenAnimation>> _animations;
    int _count = 0;
    Ref<RenderTarget> _renderTexture;
    Ref<TexturePicture> _rawImage;  // saved
    Ref<Camera> _camera;            // saved

    static void Describe(TypeBuilder<SplashAnimation>& type);
    friend TypeAccess;
};
