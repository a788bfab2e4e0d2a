#include "game/runtime/boot/PlayVideoBootStep.h"
#include <algorithm>
#include <cmath>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/device/Device.h"
#include "engine/device/Fingers.h"
#include "engine/film/VideoClip.h"
#include "engine/film/VideoPlayer.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "game/runtime/boot/BootRunner.h"

Ref<VideoClip> PlayVideoBootStep::GetVideoClip() const {
    Vec2 screen = Device::Current().screen;
    auto difference = [&](const Ref<VideoClip>& clip) {
        return clip && clip->Width() > 0
                   ? std::abs(static_cast<float>(clip->Height()) / static_cast<float>(clip->Width()) -
                              screen.y / screen.x)
                   : INFINITY;
    };
    auto best = std::min_element(Definitions.begin(), Definitions.end(),
                                 [&](const auto& a, const auto& b) { return difference(a) < difference(b); });
    return best == Definitions.end() ? nullptr : *best;
}
void PlayVideoBootStep::Wake() {
    _rawTexture->SetEnabled(false);
    _videoPlayer->clip = GetVideoClip();
    _videoPlayer->cameraAlpha = 1;
    if (!_videoPlayer->targetCamera) _videoPlayer->targetCamera = Camera::Main();
}
void PlayVideoBootStep::Update() {
    if (_rawTexture->IsEnabled()) Fit();
}
/// The film fills the screen and keeps its proportions: what is too much at two of its edges is cut off.
void PlayVideoBootStep::Fit() {
    Ref<UIRectangle> place = _rawTexture->Owner().Get<UIRectangle>();
    Ref<VideoClip> clip = _videoPlayer->clip;
    if (!place || !clip || clip->Width() == 0) return;
    place->SetSizeDelta({});
    const Rect screen = place->OwnRect();
    const float shape = static_cast<float>(clip->Width()) / static_cast<float>(clip->Height());
    if (screen.width > screen.height * shape) place->SetSize(Axis::Y, screen.width / shape);
    else place->SetSize(Axis::X, screen.height * shape);
}

Task<> PlayVideoBootStep::RunAsync(Ref<BootRunner>) {
    Fit();
    _rawTexture->SetEnabled(true);
    _rawTexture->color = {0, 0, 0, 1};
    _videoPlayer->SetEnabled(true);
    if (_videoPlayer->Play()) {  // else the player has said why, and nobody waits for a film
        while (_videoPlayer && !_videoPlayer->IsPlaying()) {
            Log::Info("Waiting play start.", this);
            co_await NextFrame();
        }
        if (!IsAlive()) co_return;
        _rawTexture->color = {1, 1, 1, 1};
        _rawTexture->texture = _videoPlayer->Texture();
        while (_videoPlayer && _videoPlayer->IsPlaying()) {
            co_await NextFrame();
            if (!Fingers::All().empty()) break;
        }
        if (!IsAlive()) co_return;
        _videoPlayer->Stop();
    }
    _videoPlayer->SetEnabled(false);
    _rawTexture->SetEnabled(false);
}
void PlayVideoBootStep::Describe(TypeBuilder<PlayVideoBootStep>& type) {
    type.Name("Game", "PlayVideoBootStep");
    type.Base<BootStepBase>();
    type.Field("_order", &PlayVideoBootStep::_order);
    type.Field("_videoPlayer", &PlayVideoBootStep::_videoPlayer);
    type.Field("_rawTexture", &PlayVideoBootStep::_rawTexture);
    type.Field("Definitions", &PlayVideoBootStep::Definitions);
}
template struct Registered<PlayVideoBootStep>;
