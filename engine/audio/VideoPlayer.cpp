#include "engine/audio/VideoPlayer.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Theora.h"
#include "engine/audio/VideoClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

namespace engine {

std::vector<Ref<VideoPlayer>> VideoPlayer::playing;

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

bool VideoPlayer::Play() {
    Stop();
    if (!IsEnabled() || !Owner().IsActiveInHierarchy()) return false;
    if (clip) film = std::make_unique<Theora>(clip->File());
    if (!film || !film->Next()) {
        Log::Error(clip ? "The film \"" + clip->name + "\" cannot be read and is left out."
                        : "There is no film to play.",
                   this);
        film.reset();
        return false;
    }
    start = Clock::Frame();
    picture = 0;
    Show();
    if (std::ranges::find(playing, Ref(this)) == playing.end()) playing.emplace_back(this);
    return true;
}

void VideoPlayer::Stop() {
    if (!film) return;
    film.reset();
    if (voice) voice->Stop();
    if (voice && voice != audioSource) DestroyNow(&voice->Owner());
    voice = nullptr;
}

bool VideoPlayer::IsPlaying() const { return film && Clock::Frame() > start; }

Ref<engine::Texture> VideoPlayer::Texture() const { return texture; }

void VideoPlayer::Show() {
    const int width = film->Width(), height = film->Height();
    if (texture) texture->SetPixels(width, height, PixelFormat::Bytes, false, film->Pixels());
    else texture = engine::Texture::Create("Film", width, height, PixelFormat::Bytes, false, film->Pixels());
}

void VideoPlayer::Advance() {
    const int64_t frames = Clock::Frame() - start - 1;  // since the first picture
    if (frames < 0) return;
    if (frames == 0 && clip && clip->Sound()) {
        voice = audioSource;
        if (!voice) voice = &SceneObject::Create("Sound of a film").Add<AudioSource>();
        voice->SetClip(clip->Sound());
        voice->Play();
    }
    const int due = static_cast<int>(static_cast<double>(frames) / 60 * film->Rate() + 1e-6);
    if (picture >= due) return;
    for (; picture < due; ++picture)
        if (!film->Next()) {
            Stop();
            return Log::Try([&] { OnEnded.Raise(); }, this);
        }
    Show();
}

void VideoPlayer::OnDisabled() { Stop(); }

void VideoPlayer::OnDestroyed() { DestroyNow(texture); }

void VideoPlayer::Describe(TypeBuilder<VideoPlayer>& type) {
    type.Name("Engine", "VideoPlayer");
    type.Base<Component>();
    type.Field("clip", &VideoPlayer::clip);
    type.Field("targetCamera", &VideoPlayer::targetCamera);
    type.Field("cameraAlpha", &VideoPlayer::cameraAlpha);
    type.Field("audioSource", &VideoPlayer::audioSource);
    type.Event("OnEnded", &VideoPlayer::OnEnded);
    type.Method("Play", &VideoPlayer::Play);
    type.Method("Stop", &VideoPlayer::Stop);
}

}

template struct Registered<engine::VideoPlayer>;
