#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Log.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/menus/travel/VelmiraMap.h"
#include "game/menus/travel/ZDCHotAirBalloon.h"

namespace {
bool CameraShows(const RoomInformations& room) {
    const RoomInformations* current = ZDCameraManager::Instance()->CurrentRoom();
    return current && current->RoomName == room.RoomName;
}
}

bool ZDCHotAirBalloon::IsInBalloonRoom() const { return CameraShows(balloonSceneLocation); }

// ---- the burner

void ZDCHotAirBalloon::HandleFireButton(Object*, Vec2) { RotateFireButton(); }

void ZDCHotAirBalloon::RotateFireButton() {
    fireLock = fireButton->EventCollider()->Lock();
    isOn = !isOn;
    Tweens::Start(&fireButton->Owner(), {.kind = TweenKind::RotateTo,
                                         .to = OnlyZ(isOn ? 135 : 0),
                                         .speed = 150,
                                         .ease = Ease::InBack,
                                         .local = true,
                                         .then = {this, &ZDCHotAirBalloon::SetFire}});
}

void ZDCHotAirBalloon::SetFire() {
    fireLock = {};
    if (isOn) Kit::PlayEffect(psPos);
    else Kit::StopEffect(psPos);
    TakeOff();
}

// ---- up

void ZDCHotAirBalloon::HandleTakeOffButton(Object*, Vec2) {
    if (goodToGo) return;
    callRoom = {.RoomName = ZDCameraManager::Instance()->CurrentRoom()->RoomName};
    takeOffLock = takeOffButton->EventCollider()->Lock();
    goodToGo = true;
    StartRoutine(LetSacksGo());
}

Routine ZDCHotAirBalloon::LetSacksGo() {
    for (const Ref<ZDSocket>& hook : sacks->Owner().AllBelow<ZDSocket>()) {
        sackLocks.push_back(hook->Collider()->Lock());
        hook->DiscardAll();
        co_await Seconds(0.5f);
    }
    if (isOn) TakeOff();
    else RotateFireButton();
}

void ZDCHotAirBalloon::TakeOff() {
    if (!goodToGo) return;
    flightVoice.Play(*this, riseSound);
    fireLock = fireButton->EventCollider()->Lock();
    MoveBalloon(ClimbHeight, &ZDCHotAirBalloon::GoToMap);
}

void ZDCHotAirBalloon::MoveBalloon(float height, void (ZDCHotAirBalloon::*then)()) {
    Tweens::Start(balloon,
                  {.to = OnlyY(height), .speed = 1, .ease = Ease::InSine, .local = true, .then = {this, then}});
}

void ZDCHotAirBalloon::GoToMap() {
    PutSacksBack();
    RotateFireButton();
    goodToGo = false;
    if (!callRoom.RoomName.empty() && !CameraShows(callRoom)) {
        Log::Info("Changed room before opening map, landing!");
        return LandBalloon();
    }
    ZDECharacterController::FetchPassengers(*charSocket);
    MapManager()->SetBaloonCharacters(Passengers());
    mapManager->Show();
}

// Each on its own hook. All leave the wrong ones first, since a hook holds only one.
void ZDCHotAirBalloon::PutSacksBack() {
    std::vector<std::pair<Ref<ZDDraggableObject>, Ref<ZDSocket>>> loose;
    for (size_t i = 0; i < sack.size(); ++i) {
        if (!sack[i].Target()) continue;
        Ref<ZDDraggableObject> draggable = sack[i].Target()->Get<ZDDraggableObject>();
        Ref<ZDSocket> hook = sacks->Children().at(i)->Owner().Get<ZDSocket>(), holder = Kit::SocketOf(*draggable);
        if (holder == hook) continue;
        if (holder) holder->Discard(draggable);
        loose.emplace_back(draggable, hook);
    }
    for (const auto& [draggable, hook] : loose) hook->Receive(draggable, false);
}

// ---- down

void ZDCHotAirBalloon::CancelPressed() { LandBalloon(); }

void ZDCHotAirBalloon::LandBalloon() {
    if (balloon->Place().Position().y >= RestHeight + 0.5f) flightVoice.Play(*this, fallSound);
    MoveBalloon(RestHeight, &ZDCHotAirBalloon::EnableTakeOffButton);
    RotateFireButton();
}

void ZDCHotAirBalloon::EnableTakeOffButton() {
    takeOffLock = {};
    fireLock = {};
    sackLocks.clear();
}

void ZDCHotAirBalloon::HandleOnRoomChanged(RoomInformations*) {
    if (!IsInBalloonRoom()) {
        if (!isOn) RotateFireButton();
        StopAll();
    } else if (!arrival) {
        if (!bagSocket || !ZDUtilities::IsChildOf(*bagSocket, *this)) FetchBag();
        LandBalloon();
    }
}

void ZDCHotAirBalloon::StopAll() {
    Tweens::Stop(balloon);
    FinishPacking();
    StopRoutines();
    PutSacksBack();
    goodToGo = false;
}
