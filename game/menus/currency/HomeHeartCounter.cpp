#include "game/menus/currency/HomeHeartCounter.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/kit/Objects.h"
#include "game/menus/currency/CurrencyType.h"
#include "game/menus/gifts/ZDGiftItem.h"

static constexpr float HeightOfUnusedCounter = 999;  // designers put it there to leave the gift button alone

void HomeHeartCounter::Start() {
    ShowAmount(homeHeart, homeHeart->Amount());
    homeHeart->OnAmountChanged.Add(this, &HomeHeartCounter::ShowAmount);
    ZDGiftItem::GlobalGiftUnlocked.Add(this, &HomeHeartCounter::HideEmptyGiftBox);
    auto cameras = ZDCameraManager::Instance();
    cameras->onRoomChanged.Add(this, &HomeHeartCounter::RoomChanged);
    RoomChanged(cameras->CurrentRoom());
}

void HomeHeartCounter::ShowAmount(CurrencyType*, int amount) { text->text = std::to_string(amount); }

void HomeHeartCounter::RoomChanged(RoomInformations* room) {
    HideEmptyGiftBox();
    if (auto rooms = ZDGeneralGameManager::Instance(); rooms && UIElement)
        UIElement->Place().SetScale(rooms->IsStartRoom(room) ? Vec3{0, 0, 0} : Vec3{1, 1, 1});
}

void HomeHeartCounter::HideEmptyGiftBox(ZDGiftItem*) {
    bool isShown = GiftBoxUI && GiftBoxUI->IsActive();
    if (isShown && LocalPositionY() != HeightOfUnusedCounter && ZDGiftItem::GetAllEnabledGifts().empty())
        Kit::Hide(GiftBoxUI);
}

void HomeHeartCounter::Describe(TypeBuilder<HomeHeartCounter>& type) {
    type.Name("Game", "HomeHeartCounter");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("homeHeart", &HomeHeartCounter::homeHeart);
    type.Field("text", &HomeHeartCounter::text);
    type.Field("UIElement", &HomeHeartCounter::UIElement);
    type.Field("GiftBoxUI", &HomeHeartCounter::GiftBoxUI);
}
template struct Registered<HomeHeartCounter>;
