#include "game/toys/media/ZDEVideoPlayer.h"
#include <utility>
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/film/VideoClip.h"
#include "engine/film/VideoPlayer.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchReceiver.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/visibility/ZDUserInterface.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

Ref<SceneObject> ZDEVideoPlayer::quad;

static bool IsOnLocalNetwork() { return Device::Current().network == "local"; }
static bool MayPlay(const std::string& url) { return !VideoPlayer::IsWebAddress(url) || IsOnLocalNetwork(); }

static void ShowInterface(ZDUserInterface& element, bool shown) {
    Ref<Canvas> sheet = element.Owner().Get<Canvas>();
    if (!sheet) return element.Place().SetScale(shown ? Vec3{1, 1, 1} : Vec3{});
    sheet->SetEnabled(shown);
    Kit::Enable(element.Owner().Get<TouchReceiver>(), shown);
}

Ref<engine::VideoPlayer> ZDEVideoPlayer::VideoPlayer() {
    if (!videoPlayer) Fill(videoPlayer);
    return videoPlayer;
}

Ref<engine::AudioSource> ZDEVideoPlayer::AudioSource() {
    if (!audioSource) FillFromCildren(audioSource);
    return audioSource;
}

SceneObject& ZDEVideoPlayer::FullScreenQuad() {
    if (quad) return *quad;
    static Ref<Sprite> black;  // outlives the scene, which the object does not
    if (!black) black = Sprite::Create(Texture::Create(Color{0, 0, 0, 1}), {0, 0, 1, 1}, {0.5f, 0.5f}, 1);
    quad = &SceneObject::Create("Full screen backdrop");
    quad->SetActive(false);
    quad->Place().SetScale({10000, 10000, 1});
    auto& renderer = quad->Add<SpriteRenderer>();
    renderer.sprite = black;
    renderer.sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_DRAGGABLE);
    renderer.sortingOrder = 32767;
    return *quad;
}

void ZDEVideoPlayer::Start() {
    if (canvas) canvas->sortingOrder = 32767;
    BeginLoading();
    VideoPlayer()->OnEnded.Add(this, &ZDEVideoPlayer::EndedVideo);
    VideoPlayer()->OnFailed.Add(this, &ZDEVideoPlayer::EndedVideo);
    EndedVideo();
    if (Ref<Camera> camera = Camera::Main(); camera && AudioSource()) {
        Transform& place = AudioSource()->Place();
        place.SetWorldPosition({Vec2(place.WorldPosition()), camera->Place().WorldPosition().z});
    }
    if (clickable) clickable->OnPointerDown.Add(this, &ZDEVideoPlayer::Clickable_OnPointerDown);
    if (auto cameraManager = ZDCameraManager::Instance())
        cameraManager->onRoomChanged.Add(this, &ZDEVideoPlayer::RoomChanged);
}

// A pause changes the room too: the title must not come up black and without its buttons.
void ZDEVideoPlayer::RoomChanged(RoomInformations*) {
    if (isFullScreen || VideoPlayer()->IsBusy()) SwitchOff();
}

void ZDEVideoPlayer::OnDisabled() {
    loadingVideos = {};
    if (videoPlayer) RoomChanged(nullptr);
}

void ZDEVideoPlayer::SwitchOff() {
    VideoPlayer()->Stop();
    EndedVideo();
}

void ZDEVideoPlayer::Clickable_OnPointerDown(Object*, Vec2) {
    if (isFullScreen) return NormalScreen();
    if (lastPointerDown && !Clock::Reached(*lastPointerDown + 1)) return FullScreen();
    if (VideoPlayer()->IsBusy()) SwitchOff();
    else PlayRandom();
    lastPointerDown = Clock::Now();
}

// ---- choosing a film

std::vector<ZDEVideoPlayer::VideoEntry> ZDEVideoPlayer::LoadedVideosList() const {
    std::vector<VideoEntry> loaded;
    for (size_t i = 0; i < videoList.size(); ++i)
        if (i < loadedCount || !engine::VideoPlayer::IsWebAddress(videoList[i].url)) loaded.push_back(videoList[i]);
    return loaded;
}

void ZDEVideoPlayer::BeginLoading() {
    if (!loadingVideos && loadedCount < videoList.size() && IsOnLocalNetwork())
        loadingVideos = StartRoutine(LoadVideos());
}

Routine ZDEVideoPlayer::LoadVideos() {
    for (; loadedCount < videoList.size() && IsOnLocalNetwork(); ++loadedCount) co_await NextFrame();
    loadingVideos = {};
}

bool ZDEVideoPlayer::PlayRandom() {
    BeginLoading();
    std::vector<VideoEntry> films = LoadedVideosList();
    std::erase_if(films, [](const VideoEntry& entry) { return !MayPlay(entry.url); });
    if (films.empty()) return false;
    TryToPlay(Kit::AnyOf(films));
    return true;
}

void ZDEVideoPlayer::TryToPlay(const VideoEntry& entry) {
    if (!MayPlay(entry.url)) return SwitchOff();
    NormalScreen();
    VideoPlayer()->url = entry.url;
    VideoPlayer()->Play();
}

// ---- where it is seen

void ZDEVideoPlayer::SetDefaultTexture() {
    VideoPlayer()->targetRenderer = nullptr;
    Ref<Renderer> screen = ScreenRenderer();
    if (!screen) return;
    screen->OwnMaterial().SetTexture(Material::Property("_MainTex"), {defaultTexture});
    screen->OwnMaterial().SetColor(Material::Property("_Color"), Kit::White);
}

void ZDEVideoPlayer::EndedVideo() {
    if (isFullScreen) NormalScreen();
    SetDefaultTexture();
}

void ZDEVideoPlayer::FullScreen() {
    // Without a film the child would be left in the dark.
    engine::VideoPlayer& player = *VideoPlayer();
    bool hasSource = player.clip || !player.url.empty();
    if (!player.IsBusy() && !(hasSource && MayPlay(player.url) && player.Play())) return;

    isFullScreen = true;
    FullScreenQuad().SetActive(true);
    player.targetCamera = Camera::Main();
    player.output = engine::VideoPlayer::Output::Camera;
    if (canvas) Kit::Show(&canvas->Owner());
    if (exitFullscreenButton) exitFullscreenButton->OnClick.AddOnce(this, &ZDEVideoPlayer::ExitFullscreen);
    for (const Ref<ZDUserInterface>& element : std::vector(ZDUserInterface::interfaces)) {
        if (!element || Kit::Contains(disabledInterfaces, element)) continue;
        if (Ref<Canvas> sheet = element->Owner().Get<Canvas>(); sheet && !sheet->IsEnabled()) continue;
        ShowInterface(*element, false);
        disabledInterfaces.push_back(element);
    }
}

void ZDEVideoPlayer::NormalScreen() {
    isFullScreen = false;
    Kit::Hide(quad);
    VideoPlayer()->targetRenderer = ScreenRenderer();
    VideoPlayer()->output = engine::VideoPlayer::Output::Renderer;
    if (canvas) Kit::Hide(&canvas->Owner());
    if (exitFullscreenButton) exitFullscreenButton->OnClick.Remove(this, &ZDEVideoPlayer::ExitFullscreen);
    for (const Ref<ZDUserInterface>& element : std::exchange(disabledInterfaces, {}))
        if (element) ShowInterface(*element, true);
}

void Describe(TypeBuilder<ZDEVideoPlayer::Rezolution>& type) {
    using enum ZDEVideoPlayer::Rezolution;
    type.Name("Game", "Zandrel.Extensions.ZDEVideoPlayer+Rezolution");
    type.Choice("P360", P360);
    type.Choice("P720", P720);
}
template struct Registered<ZDEVideoPlayer::Rezolution>;

void ZDEVideoPlayer::VideoEntry::Describe(TypeBuilder<VideoEntry>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEVideoPlayer+VideoEntry");
    type.Field("url", &VideoEntry::url);
}
template struct Registered<ZDEVideoPlayer::VideoEntry>;

void ZDEVideoPlayer::Describe(TypeBuilder<ZDEVideoPlayer>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEVideoPlayer");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("rezolution", &ZDEVideoPlayer::rezolution);
    type.Field("canvas", &ZDEVideoPlayer::canvas);
    type.Field("exitFullscreenButton", &ZDEVideoPlayer::exitFullscreenButton);
    type.Field("defaultTexture", &ZDEVideoPlayer::defaultTexture);
    type.Field("clickable", &ZDEVideoPlayer::clickable);
    type.Field("videoList", &ZDEVideoPlayer::videoList);
    type.Method("IsFullScreen", &ZDEVideoPlayer::IsFullScreen);
    type.Method("PlayRandom", &ZDEVideoPlayer::PlayRandom);
    type.Method("FullScreen", &ZDEVideoPlayer::FullScreen);
    type.Method("NormalScreen", &ZDEVideoPlayer::NormalScreen);
    type.Method("ExitFullscreen", &ZDEVideoPlayer::ExitFullscreen);
}
template struct Registered<ZDEVideoPlayer>;
