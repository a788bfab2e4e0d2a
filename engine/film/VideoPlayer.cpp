#include "engine/film/VideoPlayer.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/film/FilmOnCamera.h"
#include "engine/film/Theora.h"
#include "engine/film/VideoClip.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

namespace engine {

std::vector<Ref<VideoPlayer>> VideoPlayer::playing;

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

bool VideoPlayer::IsWebAddress(const std::string& url) {
    return url.starts_with("http://") || url.starts_with("https://");
}

bool VideoPlayer::Play() {
    Stop();
    if (!IsEnabled() || !Owner().IsActiveInHierarchy()) return false;
    if (url.empty()) return clip ? Begin(*clip) : Fail("There is no film to play.");
    if (!IsWebAddress(url)) return ReadFile();
    Fetch(url, fetching.emplace().Token());
    return IsBusy();
}

static std::string LeftOut(const std::string& film, const std::string& why) {
    return "The film \"" + film + "\" " + why + " and is left out.";
}

bool VideoPlayer::ReadFile() {
    constexpr std::string_view scheme = "file://";
    const Files::Path path = url.starts_with(scheme) ? url.substr(scheme.size()) : Files::FindContent(url);
    Bytes file;
    try {
        file = Files::ReadAll(path);
    } catch (const FileError&) {
        return Fail(LeftOut(url, "cannot be opened"));
    }
    return BeginFetched(url, std::move(file));
}

Task<> VideoPlayer::Fetch(std::string address, CancelToken token) {
    WebRequest request(address);
    WebAnswer answer;
    std::string trouble;
    try {
        answer = co_await Web::Get(request, token);
        if (!answer.IsSuccess()) trouble = "status " + std::to_string(answer.status);
    } catch (const WebError& error) {
        trouble = error.what();
    }
    if (!IsAlive() || token.IsCancelled()) co_return;
    fetching.reset();
    if (trouble.empty()) BeginFetched(address, std::move(answer.body));
    else Fail(LeftOut(address, "cannot be fetched (" + trouble + ")"));
}

bool VideoPlayer::BeginFetched(const std::string& address, Bytes file) {
    fetched = VideoClip::FromFile(address, std::move(file));
    return fetched->Width() > 0 && !fetched->IsWhole() ? Fail(LeftOut(address, "is cut off")) : Begin(*fetched);
}

bool VideoPlayer::Begin(VideoClip& source) {
    auto opened = std::make_unique<Theora>(source.File());
    if (!opened->Next()) return Fail(LeftOut(source.name, "cannot be read"));
    film = std::move(opened);
    start = Clock::Frame();
    picture = 0;
    Show();
    Present();
    if (std::ranges::find(playing, Ref(this)) == playing.end()) playing.emplace_back(this);
    OnStarted.Raise();
    return true;
}

bool VideoPlayer::Fail(const std::string& reason) {
    Log::Error(reason, this);
    Stop();
    OnFailed.Raise();
    return false;
}

void VideoPlayer::Stop() {
    if (fetching) std::exchange(fetching, std::nullopt)->Cancel();
    if (voice) voice->Stop();
    if (voice && voice != audioSource) DestroyNow(&voice->Owner());
    voice = nullptr;
    if (fetched) {
        DestroyNow(fetched->Sound());
        DestroyNow(fetched);
    }
    formerPixels = {};
    if (std::exchange(film, nullptr)) OnStopped.Raise();
}

bool VideoPlayer::IsPlaying() const { return film && Clock::Frame() > start; }

Ref<engine::Texture> VideoPlayer::Texture() const { return texture; }

void VideoPlayer::Show() {
    const int width = film->Width(), height = film->Height();
    if (!texture) texture = engine::Texture::Create("Film", width, height, PixelFormat::Bytes, false, {});
    formerPixels = texture->SetPixels(width, height, PixelFormat::Bytes, false, film->Pixels(std::move(formerPixels)));
}

void VideoPlayer::Present() {
    if (output == Output::Renderer && targetRenderer)
        targetRenderer->OwnMaterial().SetTexture(Material::Property("_MainTex"), {texture});
    if (output == Output::Camera && targetCamera) FilmOnCamera::On(*targetCamera).player = this;
}

void VideoPlayer::Advance() {
    Present();
    const int64_t frames = Clock::Frame() - start - 1;  // since the first picture
    if (frames < 0) return;
    const Ref<VideoClip> shown = fetched ? fetched : clip;
    if (frames == 0 && shown && shown->Sound()) {
        voice = audioSource;
        if (!voice) voice = &SceneObject::Create("Sound of a film").Add<AudioSource>();
        voice->SetClip(shown->Sound());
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

void Describe(TypeBuilder<VideoPlayer::Output>& type) {
    type.Name("Engine", "VideoPlayer+Output");
    type.Choice("Texture", VideoPlayer::Output::Texture);
    type.Choice("Renderer", VideoPlayer::Output::Renderer);
    type.Choice("Camera", VideoPlayer::Output::Camera);
}

void VideoPlayer::Describe(TypeBuilder<VideoPlayer>& type) {
    type.Name("Engine", "VideoPlayer");
    type.Base<Component>();
    type.Field("clip", &VideoPlayer::clip);
    type.Field("url", &VideoPlayer::url);
    type.Field("output", &VideoPlayer::output);
    type.Field("targetRenderer", &VideoPlayer::targetRenderer);
    type.Field("targetCamera", &VideoPlayer::targetCamera);
    type.Field("cameraAlpha", &VideoPlayer::cameraAlpha);
    type.Field("audioSource", &VideoPlayer::audioSource);
    type.Event("OnStarted", &VideoPlayer::OnStarted);
    type.Event("OnStopped", &VideoPlayer::OnStopped);
    type.Event("OnEnded", &VideoPlayer::OnEnded);
    type.Event("OnFailed", &VideoPlayer::OnFailed);
    type.Method("Play", &VideoPlayer::Play);
    type.Method("Stop", &VideoPlayer::Stop);
    type.Method("IsPlaying", &VideoPlayer::IsPlaying);
}

}

template struct Registered<engine::VideoPlayer::Output>;
template struct Registered<engine::VideoPlayer>;
