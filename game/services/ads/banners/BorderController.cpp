#include "game/services/ads/banners/BorderController.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutElement.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDGameManager.h"
#include "game/services/ads/banners/BannerDisplay.h"

void BorderController::Wake() {
    _blackBorderLayoutElement = blackBorder->Get<LayoutElement>();
    if (!_blackBorderLayoutElement) return Log::Error("Black Border has no Layout Element!", this);
    SetSize(_bannerDisplay);
}

void BorderController::SetSize(BannerDisplay*) {
    const int height = BannerDisplay::HeightInPixels();
    Log::Info("Banner height " + std::to_string(height));
    _blackBorderLayoutElement->preferredHeight = static_cast<float>(height) / _scaler->ScaleFactor();
}

void BorderController::OnEnabled() {
    if (auto cameras = ZDCameraManager::Instance())
        cameras->onRoomAfterChanged.Add(this, &BorderController::Instance_onRoomChanged);
}

void BorderController::OnDisabled() {
    if (auto cameras = ZDCameraManager::Instance())
        cameras->onRoomAfterChanged.Remove(this, &BorderController::Instance_onRoomChanged);
}

void BorderController::Start() { StartRoutine(YStart()); }

Routine BorderController::YStart() {
    while (!ZDGameManager::Instance() || !ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    co_await NextFrame();
    FollowCurrentRoom();
}

void BorderController::Instance_onRoomChanged(RoomInformations* room) {
    blackBorder->SetActive(std::ranges::count(_ignoredRooms, room->RoomName) == 0);
}

void BorderController::FollowCurrentRoom() {
    if (auto cameras = ZDCameraManager::Instance(); cameras && cameras->CurrentRoom())
        Instance_onRoomChanged(cameras->CurrentRoom());
}

void BorderController::OnFocus(bool focused) {
    if (auto game = ZDGameManager::Instance(); game && !game->listenToFocusUnfocus) return;
    if (focused) FollowCurrentRoom();
    else blackBorder->SetActive(false);
}

void BorderController::Describe(TypeBuilder<BorderController>& type) {
    type.Name("Game", "BorderController");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_scaler", &BorderController::_scaler);
    type.Field("blackBorder", &BorderController::blackBorder);
    type.Field("_bannerDisplay", &BorderController::_bannerDisplay);
    type.Field("_ignoredRooms", &BorderController::_ignoredRooms);
}
template struct Registered<BorderController>;
