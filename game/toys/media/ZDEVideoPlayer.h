#pragma once
#include <optional>
#include <string>
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;
class ZDUserInterface;
struct RoomInformations;

/// A television. A tap starts one of its films or stops it, a second tap within a second fills the screen.
/// Films from the web play only on a local network, never on the carrier's; files always do. Whatever cannot be
/// played leaves the still picture. It stands outside the saved part of its room.
class ZDEVideoPlayer : public ZDBehaviour {
public:
    enum class Rezolution : int32_t { P360 = 360, P720 = 720 };
    struct VideoEntry {
        std::string url;  // as the engine's `VideoPlayer` takes it

        static void Describe(TypeBuilder<VideoEntry>& type);
    };

    Rezolution rezolution = Rezolution::P360;  // stored only
    Ref<Canvas> canvas;                        // over the full screen; holds the exit button
    Ref<Button> exitFullscreenButton;
    Ref<Texture> defaultTexture;  // the still picture
    Ref<ZDClickableObject> clickable;
    std::vector<VideoEntry> videoList;

    Ref<engine::VideoPlayer> VideoPlayer();
    Ref<engine::AudioSource> AudioSource();
    bool IsFullScreen() const { return isFullScreen; }
    static SceneObject& FullScreenQuad();  // the black behind the full screen, shared by all

    std::vector<VideoEntry> LoadedVideosList() const;  // the files, and the web entries that loading has passed
    Routine LoadVideos();
    bool PlayRandom();
    void TryToPlay(const VideoEntry& entry);
    void FullScreen();
    void NormalScreen();
    void ExitFullscreen() { NormalScreen(); }
    void SetDefaultTexture();
    void EndedVideo();
    void Clickable_OnPointerDown(Object* sender, Vec2 position);

protected:
    void Start() override;
    void OnDisabled() override;

private:
    Ref<engine::VideoPlayer> videoPlayer;
    bool isFullScreen = false;
    static Ref<SceneObject> quad;
    Ref<engine::AudioSource> audioSource;
    std::optional<double> lastPointerDown;
    RoutineHandle loadingVideos;
    size_t loadedCount = 0;
    std::vector<Ref<ZDUserInterface>> disabledInterfaces;

    Ref<Renderer> ScreenRenderer() const { return Owner().Below<Renderer>(Inactive::Include); }
    void BeginLoading();
    void SwitchOff();
    void RoomChanged(RoomInformations* room);

    static void Describe(TypeBuilder<ZDEVideoPlayer>& type);
    friend TypeAccess;
};
