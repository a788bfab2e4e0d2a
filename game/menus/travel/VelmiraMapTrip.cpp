#include <algorithm>
#include "engine/animation/Tweens.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/device/Settings.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "engine/ui/TexturePicture.h"
#include "game/behaviours/photos/ZDEPhotograf.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Objects.h"
#include "game/menus/stores/SiblingApps.h"
#include "game/menus/travel/ArrivalOnFoot.h"
#include "game/menus/travel/VelmiraMap.h"
#include "game/menus/travel/VelmiraMapGame.h"
#include "game/menus/travel/ZDCHotAirBalloon.h"
#include "game/runtime/boot/LoadGame.h"

static const ContentName<VelmiraMap> CaveScene("GemCraftingScene", NameOf::File),
    StonesScene("RunicRoomScene", NameOf::File), JourneyScene("MiddleScene", NameOf::File);

namespace {
constexpr float WhereTheCameraWas = -0.1f;
constexpr float LeftOfAllRooms = -999;

// 0 for a doll that no other game knows.
int32_t PassengerNumber(const ZDECharacterController& doll) {
    Ref<ZDShareItem> item = doll.Owner().Get<ZDShareItem>();
    return item ? item->shareInformations.staticObjectID : 0;
}

void PutPhotograph(TexturePicture& frame, Texture* photograph) {
    DestroyNow(frame.texture);
    frame.texture = photograph;
    AssetMemory::DestroyWithScene(*photograph);
}

void ShowFace(TexturePicture& frame, const ZDECharacterController& doll) {
    float chin = doll.visualData.headRenderer->Place().WorldPosition().y - doll.WorldPositionY();
    PutPhotograph(frame, ZDEPhotograf::TakePhotograf(160, 160, doll.Owner(), false, 1.4f, 0, -chin - 0.5f));
}
}

// ---- passengers

void VelmiraMap::SetBaloonCharacters(const std::vector<Ref<ZDECharacterController>>& characters) {
    VelmiraMapData data = GetMapData();
    data.characters.clear();
    for (const Ref<ZDECharacterController>& doll : characters)
        data.characters.push_back({PassengerNumber(*doll), doll->LocalPosition3()});
    SetMapData(data);
    for (size_t i = 0; i < baloonCharacters.size(); ++i) {
        baloonCharacters[i]->SetActive(i < characters.size());
        Ref<TexturePicture> frame = baloonCharacters[i]->Get<TexturePicture>();
        if (frame && i < characters.size()) ShowFace(*frame, *characters[i]);
    }
}

std::vector<std::pair<Ref<ZDECharacterController>, Vec3>> VelmiraMap::GetBaloonCharacters() {
    VelmiraMapData data = VelmiraMapData::Read();
    std::vector<std::pair<Ref<ZDECharacterController>, Vec3>> listed;
    for (const Ref<ZDECharacterController>& doll : ZDECharacterController::characters) {
        int32_t number = doll ? PassengerNumber(*doll) : 0;
        auto entry = std::ranges::find(data.characters, number, &VelmiraMapData::VelmiraMapDataEntry::id);
        if (number != 0 && entry != data.characters.end()) listed.emplace_back(doll, entry->offset);
    }
    return listed;
}

void VelmiraMap::KeepBaloonCharacters(const std::vector<Ref<ZDECharacterController>>& aboard) {
    VelmiraMapData data = GetMapData();
    auto hasLeft = [&](const VelmiraMapData::VelmiraMapDataEntry& entry) {
        return std::ranges::none_of(aboard, [&](const auto& doll) { return PassengerNumber(*doll) == entry.id; });
    };
    if (std::erase_if(data.characters, hasLeft) > 0) SetMapData(data);
}

// ---- the end of the flight

void VelmiraMap::AnimationComplete(VelmiraMapGame* velmiraMapGame) {
    _pressedVelmiraMapGame = velmiraMapGame;
    ChangeMapGameButtonsStatus(false);
    Log::Info("Completed animation");
    const std::string& scene = velmiraMapGame->sceneName;
    if (scene != CaveScene && scene != StonesScene && !velmiraMapGame->IsMapGameInstalled()) return Buy();

    Log::Info("Application is installed.");
    transitionObject->SetActive(true);
    Ref<ZDCHotAirBalloon> real = ZDUtilities::FindComponent<ZDCHotAirBalloon>();
    if (Ref<TexturePicture> frame = transitionObject->Below<TexturePicture>(); frame && real)
        PutPhotograph(*frame, ZDEPhotograf::TakePhotograf(560, 840, *real->balloon, false, 4.2f, 0, -3));
    handOver = ZDGameManager::Instance()->StartRoutine(FadeComplete());
}

void VelmiraMap::Buy() {
    auto openStoreLink = [entry = _pressedVelmiraMapGame] {
        if (entry) entry->OpenStoreLink();
    };
    if (SiblingApps::LeadToStore(openStoreLink)) _pressedVelmiraMapGame = nullptr;
    AwaitChoice();
}

Routine VelmiraMap::FadeComplete() {
    Ref<VelmiraMapGame> entry = _pressedVelmiraMapGame;
    Ref<ZDCameraManager> cameras = ZDCameraManager::Instance();
    transitionObject->SetActive(true);
    Vec3 place = cameras->CameraTransform().WorldPosition();
    cameraRoom = cameras->CurrentRoom();
    cameraPlace = cameraRoom->PartOfWidth(place.x);
    cameras->SetCameraXPosition(LeftOfAllRooms);
    cameras->CameraTransform().SetWorldPosition({LeftOfAllRooms, place.y, place.z});
    cameras->GameCamera().Render();
    co_await NextFrame();
    BringCameraBack();  // its place is remembered for the player's return

    if (!SaveTrip(*entry)) {
        ExitButton();
    } else if (entry->sceneName == Owner().InScene()->Name()) {
        StayInScene(entry->roomName);
    } else if (LoadGame::SceneExists(entry->sceneName)) {
        Settings::Set("ROOM_NAME", entry->roomName);
        Settings::Set("FROM_SCENE", entry->sceneName);
        LeaveFor(entry->sceneName);
    } else {
        if (entry->IsMapGameInstalled()) entry->OpenMapGame();
        co_await Seconds(0.5f);
        EndTransition();
        Hide(false);
        cameras->SendRoomChangedEvent();  // the other app has not come to the front: the balloon lands
    }
}

bool VelmiraMap::SaveTrip(const VelmiraMapGame& entry) {
    VelmiraMapData data = GetMapData();
    data.pressed = true;
    data.targetScene = entry.sceneName;
    if (!SetMapData(data)) return false;
    Log::Try([&] { OnDeparture.SafeInvoke(); }, this);
    try {
        ZDSharing::Instance().Save();
        return true;
    } catch (...) {
        Log::Exception(std::current_exception(), this);
        data.pressed = false;
        SetMapData(data);
        return false;
    }
}

// Nobody arrives to clear the note, and only a load brings back the visitors whom the save took off the shelf.
void VelmiraMap::StayInScene(const std::string& roomName) {
    EndTransition();
    Hide(false);
    VelmiraMapData data = GetMapData();
    data.pressed = false;
    SetMapData(data);
    ZDSharing::Instance().Load();
    Ref<ZDCameraManager> cameras = ZDCameraManager::Instance();
    if (!cameras->GoToRoom(roomName, WhereTheCameraWas, 0)) cameras->SendRoomChangedEvent();
    if (Ref<ArrivalOnFoot> goal = ArrivalOnFoot::InShownRoom()) goal->ArriveSoon();
}

void VelmiraMap::LeaveFor(const std::string& sceneName) {
    if (std::exchange(isLeaving, true)) return;
    LoadGame::OverrideScene = sceneName;
    Scenes::Load(JourneyScene);
}

void VelmiraMap::CallTripOff() {
    Tweens::Stop(balloon);
    ChangeMapGameButtonsStatus(false);
    _pressedVelmiraMapGame = nullptr;
    if (!handOver) return;
    ZDGameManager::Instance()->StopRoutine(handOver);
    BringCameraBack();
    EndTransition();
}

void VelmiraMap::EndTransition() {
    handOver = {};
    transitionObject->SetActive(false);
}

void VelmiraMap::BringCameraBack() {
    if (cameraRoom) ZDCameraManager::Instance()->SetToDefaultPosition(*std::exchange(cameraRoom, nullptr), cameraPlace);
}

// Another app may have sent its balloon to one of this app's scenes. The load that follows must not take its note.
void VelmiraMap::Focused(Object*) {
    VelmiraMapData data = GetMapData();
    const std::string& scene = Owner().InScene()->Name();
    if (!data.pressed || !LoadGame::SceneExists(data.targetScene) || scene.find(data.targetScene) != scene.npos) return;
    Log::Info("Current scene:" + scene + " is not target scene" + data.targetScene +
              " stopping load and going to the target scene");
    LeaveFor(data.targetScene);
    ZDGameManager::Instance()->enableSharing = false;
}
