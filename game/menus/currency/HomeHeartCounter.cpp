#include "game/menus/currency/HomeHeartCounter.h"
#include <algorithm>
#include <cmath>
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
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
    if (!isShown || LocalPositionY() == HeightOfUnusedCounter || !ZDGiftItem::GetAllEnabledGifts().empty()) return;
    Kit::Hide(GiftBoxUI);
    CloseRow();
}

// What stands right of the gift button moves up, unless another button stands in its place.
void HomeHeartCounter::CloseRow() {
    Ref<UIRectangle> gap = GiftBoxUI->Get<UIRectangle>();
    std::vector<Ref<UIRectangle>> row;
    for (Transform* child : GiftBoxUI->Place().Parent()->Children())
        if (Ref<UIRectangle> each = child->Owner().Get<UIRectangle>();
            each && each != gap && each->AnchorMin() == gap->AnchorMin() &&
            each->AnchoredPosition().y == gap->AnchoredPosition().y)
            row.push_back(each);
    const float x = gap->AnchoredPosition().x;
    float before = -INFINITY;
    for (const auto& each : row)
        if (each->AnchoredPosition().x <= x) before = std::max(before, each->AnchoredPosition().x);
    if (before == -INFINITY) return;
    for (const auto& each : row)
        if (Vec2 place = each->AnchoredPosition(); place.x > x)
            each->SetAnchoredPosition({place.x - x + before, place.y});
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
