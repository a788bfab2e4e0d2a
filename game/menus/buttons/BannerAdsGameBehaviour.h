#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

class BannerDisplay;
struct RoomInformations;
class ScriptableHandle;
class ZDButtonListPopup;

/// Asks for the banner from the first ordinary room on, and forbids it in the ignored rooms and while the list of
/// buttons that shares its place is open. One hide share serves for both.
class BannerAdsGameBehaviour : public Component {
public:
    Ref<ZDButtonListPopup> listPopup;
    Ref<SceneObject> topRow;  // optional; when it is active at the start, the list is not watched

    void LostPopup_OnBecameVisible();
    void LostPopup_OnBecameInvisible();
    void Instance_onRoomChanged(RoomInformations* room);

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    Ref<ScriptableHandle> _hideCounterBanner, _showCounterBanner;
    std::vector<std::string> _ignoredRooms{"MainMenu", "GPS"};
    RefCounter::Handle _bannerHideRoomHandle, _bannerShowHandle;
    std::string currentRoom;

    void HideBanner();

    static void Describe(TypeBuilder<BannerAdsGameBehaviour>& type);
    friend TypeAccess;
};

/// Names the banner's display beside the hearts. It does nothing.
class BannerADsHeartsBehaviour : public Component {
public:
    Ref<BannerDisplay> bannerDisplay;

private:
    static void Describe(TypeBuilder<BannerADsHeartsBehaviour>& type);
    friend TypeAccess;
};
