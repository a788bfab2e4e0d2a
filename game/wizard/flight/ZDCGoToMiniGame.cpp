#include "game/wizard/flight/ZDCGoToMiniGame.h"
#include <utility>
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/wizard/flight/ZDCWizardMinigameManager.h"

static const ContentName<ZDCGoToMiniGame> SignRoom("DragonRoom", GameName::Room);

void ZDCGoToMiniGame::Start() {
    FillFromCildren(rn);
    if (FillFromCildren(clickable)) clickable->OnPointerDown.Add(this, &ZDCGoToMiniGame::HandlePointerDown);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCGoToMiniGame::HandleAfterLoad);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCGoToMiniGame::HandleRoomChanged);
}

// The gate may hide the button at any moment, which ends its routines.
void ZDCGoToMiniGame::OnDisabled() {
    isArmed = true;
    if (auto game = ZDCWizardMinigameManager::Instance; std::exchange(isLeaving, false) && game) game->ShowUI(true);
}

void ZDCGoToMiniGame::HandlePointerDown(Object*, Vec2) {
    if (!rn || !std::exchange(isArmed, false)) return;
    isLeaving = true;
    ZDCameraManager::Instance()->DropAllObjects();
    if (!Owner().IsActiveInHierarchy()) return;  // another finger held the gate open
    if (auto game = ZDCWizardMinigameManager::Instance) game->ShowUI(false);
    StartRoutine(GoToMiniGame());
}

Routine ZDCGoToMiniGame::GoToMiniGame() {
    co_await Seconds(0.25f);
    ZDCameraManager::Instance()->DropAllObjects();  // nothing that was taken since can be put down up there
    rn->ChangeRoomLikeATap();
}

void ZDCGoToMiniGame::HandleAfterLoad() { isArmed = true; }

void ZDCGoToMiniGame::HandleRoomChanged(RoomInformations* room) {
    isLeaving = false;
    StopRoutines();
    if (!isArmed && room && room->RoomName == SignRoom) StartRoutine(ReEnableCollider());
}

Routine ZDCGoToMiniGame::ReEnableCollider() {
    co_await Seconds(2);
    isArmed = true;
}

void ZDCGoToMiniGame::Describe(TypeBuilder<ZDCGoToMiniGame>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCGoToMiniGame");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCGoToMiniGame>;
