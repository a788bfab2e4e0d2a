#include "game/menus/gifts/ZDGiftItem.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Maths.h"
#include "game/menus/currency/Joys.h"
#include "game/menus/gifts/GiftPreview.h"

static Vec2 PlaceOfGameCamera() { return ZDCameraManager::Instance()->CameraTransform().WorldPosition(); }

void GoToGift(RoomInformations& roomTag, float x) {
    RoomInformations* room = ZDGeneralGameManager::Instance()->ReturnReferencedRoom(&roomTag);
    if (!room) return;
    const float place = Kit::Clamp01(room->PartOfWidth(x));
    auto cameras = ZDCameraManager::Instance();
    if (room == cameras->CurrentRoom()) cameras->SetToDefaultPosition(*room, place);  // nobody comes in
    else cameras->GoToRoom(*room, place, 0);
}

std::vector<Ref<ZDGiftItem>> ZDGiftItem::GetAllEnabledGifts() {
    auto gifts = ZDUtilities::FindAllComponentsOfType<ZDGiftItem>();
    for (size_t i = gifts.size(); i-- > 0;) {
        if (!gifts[i]->Active() && gifts[i]->IsEnabled()) continue;
        gifts[i] = gifts.back();
        gifts.pop_back();
    }
    return gifts;
}

std::vector<Ref<ZDGiftItem>> ZDGiftItem::GetRandomGifts(int count, std::optional<uint32_t> seed) {
    auto gifts = GetAllEnabledGifts();
    if (seed) ZDUtilities::Shuffle(gifts, *seed);
    else ZDUtilities::Shuffle(gifts);
    gifts.resize(std::min(gifts.size(), static_cast<size_t>(std::max(count, 0))));
    return gifts;
}

Ref<SceneObject> ZDGiftItem::GetRandomGift() {
    auto gifts = GetRandomGifts(1);
    return gifts.empty() ? nullptr : &gifts.front()->Owner();
}

void ZDGiftItem::Unlock(int pointerId, Vec3 chosenAt) {
    SetActive(true);
    Vec2 onScreen = Vec2(chosenAt) - PlaceOfGameCamera();  // listeners may move the camera, and so does a flight
    Log::Try([&] { GiftUnlocked.Raise(this, true); }, this);
    Log::Try([&] { GlobalGiftUnlocked.SafeInvoke(this); }, this);

    if (type == GiftType::Draggable) {
        SetWorldPosition(PlaceOfGameCamera() + onScreen);
        HandTo(pointerId);
    } else if (type == GiftType::FlyToPositon) {
        GoToGift(RoomTag, WorldPositionX());
        GiftPreview::Fly(Owner(), PlaceOfGameCamera() + onScreen, particleSystemBlueprint);
    }
    EnterParentSocket();
    Joys::Celebrate(PlaceOfGameCamera() + onScreen);
    Destroy(this);
}

// It has nowhere to lie. So it is carried from the first moment, and falls even when the finger lifts at once: to where
// one sees it, because nobody has chosen that spot.
void ZDGiftItem::HandTo(int pointerId) {
    Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>();
    ZDCameraManager::Instance()->SetDraggable(pointerId, draggable);
    if (!draggable->isMoving) draggable->BeginDrop();
}

void ZDGiftItem::InstantUnlock() {
    SetActive(true);  // first, because a socket can only receive what is awake
    EnterParentSocket();
    GiftUnlocked.Raise(this, false);
    Destroy(this);
}

void ZDGiftItem::EnterParentSocket() {
    Ref<ZDSocket> socket = Place().Parent() ? Place().Parent()->Owner().Get<ZDSocket>() : nullptr;
    if (auto draggable = Owner().Get<ZDDraggableObject>(); socket && draggable) socket->Receive(draggable);
}

static void Describe(TypeBuilder<GiftType>& type) {
    using enum GiftType;
    type.Name("Game", "Zandrel.Core.GiftType");
    type.Choice("FlyToPositon", FlyToPositon);
    type.Choice("Draggable", Draggable);
    type.Choice("Nothing", Nothing);
}
template struct Registered<GiftType>;

void ZDGiftItem::Describe(TypeBuilder<ZDGiftItem>& type) {
    type.Name("Game", "Zandrel.Core.ZDGiftItem");
    type.Base<ZDBehaviour>();
    type.Field("type", &ZDGiftItem::type);
    type.Field("particleSystemBlueprint", &ZDGiftItem::particleSystemBlueprint);
    type.Field("RoomTag", &ZDGiftItem::RoomTag);
    type.Event("GiftUnlocked", &ZDGiftItem::GiftUnlocked);
    type.Method("InstantUnlock", &ZDGiftItem::InstantUnlock);
}
template struct Registered<ZDGiftItem>;
