#include "game/menus/travel/ZDCHotAirBalloon.h"
#include <algorithm>
#include <cmath>
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "game/characters/DollWings.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/travel/ArrivalOnFoot.h"
#include "game/menus/travel/VelmiraMap.h"

// Boarding and arriving. ZDCHotAirBalloonFlight.cpp has the way up and down, ZDCHotAirBalloonBag.cpp the bag.

namespace {
// Whoever finds no room must not stand in front of the take-off button.
void ThrowAside(ZDSocket& place, ZDDraggableObject& thing) {
    place.Discard(&thing);
    thing.Physics()->SetVelocity({9, 3});
}

// Where a passenger's things would hang unseen.
std::vector<Ref<ZDSocket>> HeldBelowRim(const ZDECharacterController& doll) {
    const CharacterSocketData& body = doll.socketData;
    std::vector<Ref<ZDSocket>> places{body.leftHand, body.rightHand, body.accesory};
    std::erase(places, nullptr);
    return places;
}

void SetWingSpan(const ZDBehaviour& character, float span) {
    Ref<Transform> wings = ZDCHotAirBalloon::GetWings(character);
    if (!wings) return Log::Info("no wings");
    DollWings::SetSpan(wings->Owner(), span);
}
}

void ZDCHotAirBalloon::Start() {
    using Self = ZDCHotAirBalloon;
    if (Ref<ZDShareItem> bag = bagSocket ? bagSocket->Owner().Get<ZDShareItem>() : nullptr)
        bagID = bag->shareInformations.staticObjectID;
    ListenToBag();
    if (takeOffButton) takeOffButton->OnPointerDown.Add(this, &Self::HandleTakeOffButton);
    if (fireButton) fireButton->OnPointerDown.Add(this, &Self::HandleFireButton);
    if (charSocket) {
        charSocket->OnReceivedObject.Add(this, &Self::WatchHands);
        charSocket->OnRemovedObject.Add(this, &Self::CharSocket_OnRemovedObject);
    }
    if (frontCharSocket) frontCharSocket->OnReceivedObject.Add(this, &Self::HandleReceivedObject);
    if (MapManager()) mapManager->cancelPressed.Add(this, &Self::CancelPressed);
    if (auto cameras = ZDCameraManager::Instance()) cameras->onRoomChanged.Add(this, &Self::HandleOnRoomChanged);
    if (auto game = ZDGameManager::Instance()) {
        game->isUnderWay.Add(this, &Self::IsUnderWay);
        game->unfocused.Add(this, &Self::ArriveBeforePause);
    }
    ZDSharing& sharing = ZDSharing::Instance();
    sharing.onBeforeSave.Add(this, &Self::BeforeGoToOtherGame);
    sharing.onAfterLoad.Add(this, &Self::AfterLoad);

    goodToGo = false;  // a save in the middle of a take-off holds no routine to go on with it
    if (balloon && fireButton) LandBalloon();
    // Before the first load this is the scene's own balloon, which the saved one is about to replace.
    auto game = ZDGameManager::Instance();
    if (game && game->enableSharing && game->GameStarted && sharing.loadedFirstTime) AfterLoad();
}

Ref<VelmiraMap> ZDCHotAirBalloon::MapManager() {
    if (!mapManager) mapManager = ZDUtilities::FindComponent<VelmiraMap>();
    return mapManager;
}

bool ZDCHotAirBalloon::IsUnderWay() { return goodToGo || (MapManager() && mapManager->IsVisible()); }

void ZDCHotAirBalloon::BeginItemDrop(ZDDraggableObject* draggable) { draggable->BeginDrop(); }

bool ZDCHotAirBalloon::CheckScene(const std::string& sceneName) {
    return std::ranges::any_of(Scenes::Loaded(), [&](const Scene* scene) {
        Log::Info("scene.name " + scene->Name() + " compared with sceneName: " + sceneName);
        return scene->Name() == sceneName;
    });
}

// ---- boarding

void ZDCHotAirBalloon::HandleReceivedObject(Object*, ZDDraggableObject* draggable) {
    if (!draggable) return;
    if (!Board(*draggable)) ThrowAside(*frontCharSocket, *draggable);
}

bool ZDCHotAirBalloon::Board(ZDDraggableObject& draggable) {
    Ref<ZDECharacterController> doll = draggable.Owner().Get<ZDECharacterController>();
    charSocket->RemoveNulls();
    if (!doll || draggable.Owner().Get<ZDEPetController>() || charSocket->Count() >= MostPassengers) return false;
    if (!charSocket->Receive(&draggable, false)) return false;
    Spread(*charSocket, charSocket->Owner().Get<BoxCollider>()->Size().x);
    discardItems.clear();
    for (const Ref<ZDSocket>& socket : HeldBelowRim(*doll))
        if (Ref<ZDDraggableObject> held = socket->FirstChild()) PackHeld(socket, held);
    SetWingSpan(*doll, 0.6f);
    return true;
}

void ZDCHotAirBalloon::WatchHands(Object*, ZDDraggableObject* passenger) {
    Ref<ZDECharacterController> doll = passenger->Owner().Get<ZDECharacterController>();
    if (!doll) return;
    for (const Ref<ZDSocket>& socket : HeldBelowRim(*doll))
        socket->OnReceivedObject.AddOnce(this, &ZDCHotAirBalloon::PackHeld);
}

void ZDCHotAirBalloon::PackHeld(Object*, ZDDraggableObject* held) {
    Ref<ZDSocket> holder = held->HoldingSocket();
    if (!holder || holder->isRestoring || !ZDUtilities::IsChildOf(*held, *charSocket)) return;
    if (!RightPlace::IsLiving(*held)) StartRoutine(TeleportToBag(held));
    else if (!Board(*held)) ThrowAside(*holder, *held);
}

void ZDCHotAirBalloon::CharSocket_OnRemovedObject(Object*, ZDDraggableObject* draggable) {
    if (draggable) SetWingSpan(*draggable, 1);
}

Ref<Transform> ZDCHotAirBalloon::GetWings(const ZDBehaviour& character) {
    Ref<SceneObject> wings = DollWings::GetWings(character.Owner().Get<ZDECharacterController>());
    return wings ? &wings->Place() : nullptr;
}

// The bag has a controller too, switched off.
std::vector<Ref<ZDECharacterController>> ZDCHotAirBalloon::Passengers() const {
    auto dolls = Owner().AllBelow<ZDECharacterController>(Inactive::Include);
    std::erase_if(dolls, [](const auto& doll) { return !doll->IsEnabled(); });
    return dolls;
}

// Side by side, so that nobody hides another.
void ZDCHotAirBalloon::Spread(const ZDSocket& place, float width) {
    std::vector<Ref<ZDDraggableObject>> held = place.DraggablesList();
    std::erase_if(held, [&](const auto& each) { return !each || each->Place().Parent() != &place.Place(); });
    std::ranges::stable_sort(held, {}, [](const auto& each) { return each->LocalPositionX(); });
    const float count = static_cast<float>(held.size());
    for (size_t i = 0; i < held.size(); ++i)
        held[i]->SetLocalPositionX(width * ((static_cast<float>(i) + 0.5f) / count - 0.5f));
}

// ---- arriving

void ZDCHotAirBalloon::AfterLoad() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &ZDCHotAirBalloon::AfterLoad);  // after a pause nobody arrives
    if (arrival) return;
    arrival = ZDGameManager::Instance()->StartRoutine(WaitNextFrameAfterLoad());
    if (!MapManager() || !mapManager->GetMapData().pressed) return;
    // At once, or the title would be seen for a moment between the clouds and the landing.
    Tweens::Stop(balloon);
    balloon->Place().SetPosition({balloon->Place().Position().x, ArrivalHeight, balloon->Place().Position().z});
    const RoomInformations* shown = ZDCameraManager::Instance()->CurrentRoom();
    if (!shown || shown->IsTitle())  // else the trip has a goal of its own here, like the big wheel
        ZDCameraManager::Instance()->GoToRoom(balloonSceneLocation, balloonSceneLocationPercent, 0);
}

// What the load has replaced is gone only at the end of its frame.
Routine ZDCHotAirBalloon::WaitNextFrameAfterLoad() {
    Ref<ZDCHotAirBalloon> self = this;
    co_await NextFrame();
    co_await EndOfFrame();
    if (self) self->Arrive();
}

void ZDCHotAirBalloon::Arrive() {
    ZDGameManager::Instance()->StopRoutine(std::exchange(arrival, {}));
    StopAll();
    balloon->Place().SetPosition({balloon->Place().Position().x, ArrivalHeight, balloon->Place().Position().z});
    const bool isTrip = MapManager() && mapManager->GetMapData().pressed;
    if (Ref<ArrivalOnFoot> goal = isTrip ? ArrivalOnFoot::InShownRoom() : nullptr) {
        goal->Arrive();
        mapManager->KeepBaloonCharacters({});
    } else {
        FetchBag();
    }
    if (MapManager()) {
        charSocket->RemoveNulls();
        bool isCrowded = false, wasOccupied = charSocket->Count() > 0;
        for (const auto& [doll, offset] : mapManager->GetBaloonCharacters())
            if (doll && !doll->forcedHidden && !ZDUtilities::IsChildOf(*doll, *charSocket))
                isCrowded |= !Seat(*doll, offset) || wasOccupied;
        if (isCrowded) Spread(*charSocket, charSocket->Owner().Get<BoxCollider>()->Size().x);

        if (VelmiraMapData data = mapManager->GetMapData(); data.pressed) {
            data.pressed = false;
            mapManager->SetMapData(data);
        }
    }
    if (IsInBalloonRoom()) LandBalloon();
}

// A pause shows the title, where no trip has its goal.
void ZDCHotAirBalloon::ArriveBeforePause(Object*) {
    if (arrival) Arrive();
}

// False when the doll does not sit at that offset: another app's basket may be quite unlike this one.
bool ZDCHotAirBalloon::Seat(ZDECharacterController& doll, Vec3 offset) {
    if (doll.IsInMenu() && !doll.OwnedByMenu()) doll.PullOutFromMenu();
    if (auto shelf = BottomMenu::Instance()) shelf->RemoveIfInMenu(doll.GetGroupString(), doll.Owner());
    doll.Owner().Get<ZDShareItem>()->UpdateCurrentGame();
    if (!charSocket->Receive(doll.DraggableObject(), false)) return false;
    SetWingSpan(doll, 0.6f);
    Vec2 room = charSocket->Owner().Get<BoxCollider>()->Size() * 0.5f;
    bool fits = std::abs(offset.x) <= room.x && std::abs(offset.y) <= room.y && std::abs(offset.z) <= 1;
    if (fits) doll.Place().SetPosition(offset);
    return fits;
}

// Whoever is listed is seated again when a game begins, so those who have got out are struck from the list.
void ZDCHotAirBalloon::BeforeGoToOtherGame() {
    if (arrival) Arrive();  // or the room would be saved without the bag
    FinishPacking();
    if (MapManager()) mapManager->KeepBaloonCharacters(Passengers());
    else Log::Error("null map manager", this);
}

void ZDCHotAirBalloon::BagItem::Describe(TypeBuilder<BagItem>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCHotAirBalloon+BagItem");
    type.Field("draggable", &BagItem::draggable);
    type.Field("weight", &BagItem::weight);
}
template struct Registered<ZDCHotAirBalloon::BagItem>;

void ZDCHotAirBalloon::Describe(TypeBuilder<ZDCHotAirBalloon>& type) {
    using Self = ZDCHotAirBalloon;
    type.Name("Game", "Zandrel.Custom.ZDCHotAirBalloon");
    type.Base<ZDBehaviour>();
    type.Field("bagInventory", &Self::bagInventory);
    type.Field("charSocket", &Self::charSocket);
    type.Field("frontCharSocket", &Self::frontCharSocket);
    type.Field("bagSocket", &Self::bagSocket);
    type.Field("balloon", &Self::balloon);
    type.Field("takeOffButton", &Self::takeOffButton);
    type.Field("fireButton", &Self::fireButton);
    type.Field("sacks", &Self::sacks);
    type.Field("psPos", &Self::psPos);
    type.Field("balloonSceneLocation", &Self::balloonSceneLocation);
    type.Field("riseSound", &Self::riseSound);
    type.Field("fallSound", &Self::fallSound);
    type.Field("poofSound", &Self::poofSound);
    type.Field("ps", &Self::ps);
    type.Field("sack", &Self::sack);
    type.Field("callRoom", &Self::callRoom);
    type.Field("balloonSceneLocationPercent", &Self::balloonSceneLocationPercent);
    type.Field("isOn", &Self::isOn);
    type.Field("goodToGo", &Self::goodToGo);
    type.Field("discardItems", &Self::discardItems);
    type.Field("bagID", &Self::bagID);
    type.Method("EnableTakeOffButton", &Self::EnableTakeOffButton);
    type.Method("SetFire", &Self::SetFire);
    type.Method("GoToMap", &Self::GoToMap);
    type.Method("LandBalloon", &Self::LandBalloon);
    type.Method("TakeOff", &Self::TakeOff);
    type.Method("RotateFireButton", &Self::RotateFireButton);
    type.Method("PutSacksBack", &Self::PutSacksBack);
}
template struct Registered<ZDCHotAirBalloon>;
