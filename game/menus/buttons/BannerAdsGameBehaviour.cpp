#include "game/menus/buttons/BannerAdsGameBehaviour.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/world/RoomInformations.h"
#include "game/menus/buttons/ZDButtonListPopup.h"
#include "game/services/ads/banners/BannerDisplay.h"

void BannerAdsGameBehaviour::Start() {
    ZDCameraManager::Instance()->onRoomAfterChanged.Add(this, &BannerAdsGameBehaviour::Instance_onRoomChanged);
    const Ref<ZDButtonListPopup> list = topRow && topRow->IsActive() ? nullptr : listPopup;
    if (!list) return;
    list->onBecameVisible.Add(this, &BannerAdsGameBehaviour::LostPopup_OnBecameVisible);
    list->onBecameInvisible.Add(this, &BannerAdsGameBehaviour::LostPopup_OnBecameInvisible);
}

// The show share goes first, or the banner would appear between the two.
void BannerAdsGameBehaviour::OnDestroyed() {
    _bannerShowHandle.Dispose();
    _bannerHideRoomHandle.Dispose();
}

void BannerAdsGameBehaviour::HideBanner() {
    if (!_bannerHideRoomHandle) _bannerHideRoomHandle = _hideCounterBanner->GetHandle();
}

void BannerAdsGameBehaviour::LostPopup_OnBecameVisible() { HideBanner(); }
void BannerAdsGameBehaviour::LostPopup_OnBecameInvisible() { _bannerHideRoomHandle.Dispose(); }

void BannerAdsGameBehaviour::Instance_onRoomChanged(RoomInformations* room) {
    const std::string& name = room->RoomName;
    if (std::ranges::count(_ignoredRooms, name) > 0 && name != currentRoom) {
        HideBanner();
    } else if (!room->IsTitle()) {
        if (listPopup && listPopup->IsVisible()) HideBanner();
        else _bannerHideRoomHandle.Dispose();
        if (!_bannerShowHandle) _bannerShowHandle = _showCounterBanner->GetHandle();
    }
    currentRoom = name;
}

void BannerAdsGameBehaviour::Describe(TypeBuilder<BannerAdsGameBehaviour>& type) {
    type.Name("Game", "BannerAdsGameBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("listPopup", &BannerAdsGameBehaviour::listPopup);
    type.Field("_hideCounterBanner", &BannerAdsGameBehaviour::_hideCounterBanner);
    type.Field("_showCounterBanner", &BannerAdsGameBehaviour::_showCounterBanner);
    type.Field("topRow", &BannerAdsGameBehaviour::topRow);
    type.Field("_ignoredRooms", &BannerAdsGameBehaviour::_ignoredRooms);
}
template struct Registered<BannerAdsGameBehaviour>;

void BannerADsHeartsBehaviour::Describe(TypeBuilder<BannerADsHeartsBehaviour>& type) {
    type.Name("Game", "BannerADsHeartsBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("bannerDisplay", &BannerADsHeartsBehaviour::bannerDisplay);
}
template struct Registered<BannerADsHeartsBehaviour>;
