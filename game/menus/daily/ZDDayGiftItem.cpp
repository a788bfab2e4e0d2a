#include "game/menus/daily/ZDDayGiftItem.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/SceneObject.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RollingAside.h"
#include "game/kit/Effects.h"
#include "game/menus/gifts/ZDGiftItem.h"

void ZDDayGiftItem::Wake() {
    if (startPositon.Length() < 1e-5f) startPositon = WorldPosition3();
}

void ZDDayGiftItem::Start() {
    if (!std::exchange(hideGiftOnStart, false)) return;
    if (auto identifier = Owner().Get<ZDIdentifier>()) identifier->Register();
    SetActive(false);
}

void ZDDayGiftItem::AllocateGift() {
    auto identifier = Owner().Get<ZDIdentifier>();
    Settings::Set(PREFS_KEY, Settings::GetText(PREFS_KEY) + "_" + (identifier ? identifier->Text() : "") + "_");

    Ref<SceneObject> burst = Kit::SpawnEffect(particleSystemBlueprint, WorldPosition());
    Ref<SortingGroup> own = Owner().Get<SortingGroup>(), ofBurst = burst ? burst->Get<SortingGroup>() : nullptr;
    if (own && ofBurst) {
        ofBurst->sortingLayer = own->sortingLayer;
        ofBurst->sortingOrder = own->sortingOrder;
    }

    GoToGift(RoomTag, startPositon.x);
    GiveSilently();
    if (auto thing = Owner().Get<ZDDraggableObject>()) RollingAside::MakeRoomFor(*thing, true);
    onGiftAllocated.Raise(burst);
}

void ZDDayGiftItem::GiveSilently() {
    hideGiftOnStart = false;
    SetActive(true);
    SetWorldPosition(startPositon);
    Destroy(this);
}

void ZDDayGiftItem::Describe(TypeBuilder<ZDDayGiftItem>& type) {
    type.Name("Game", "Zandrel.Core.ZDDayGiftItem");
    type.Base<ZDBehaviour>();
    type.Field("hideGiftOnStart", &ZDDayGiftItem::hideGiftOnStart);
    type.Field("particleSystemBlueprint", &ZDDayGiftItem::particleSystemBlueprint);
    type.Field("startPositon", &ZDDayGiftItem::startPositon);
    type.Field("RoomTag", &ZDDayGiftItem::RoomTag);
    type.Event("onGiftAllocated", &ZDDayGiftItem::onGiftAllocated);
    type.Method("AllocateGift", &ZDDayGiftItem::AllocateGift);
}
template struct Registered<ZDDayGiftItem>;
