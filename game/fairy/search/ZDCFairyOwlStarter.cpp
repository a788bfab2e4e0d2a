#include "game/fairy/search/ZDCFairyOwlStarter.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDGameManager.h"
#include "game/fairy/search/ScreenPlace.h"
#include "game/fairy/search/ZDCFairyOwlMiniGame.h"
#include "game/kit/Blend.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCFairyOwlStarter::Start() {
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCFairyOwlStarter::ZDSharing_OnBeforeSave);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCFairyOwlStarter::ZDCameraManager_Instance_onRoomChanged);
    ZDGameManager::Instance()->isUnderWay.Add(this, &ZDCFairyOwlStarter::IsSearching);
    Kit::Hide(&hole->Owner());
}

bool ZDCFairyOwlStarter::IsSearching() { return stretchRoutine || minigame->Active(); }

void ZDCFairyOwlStarter::OnPointerDown(Object*, Vec2) {
    if (IsSearching()) return;
    Kit::Show(eyesInTheDark);
    minigame->HideOtherUI();
    Kit::Show(&minigame->hole->Owner());
    Kit::PlaySound(startGame);
    stretchRoutine = StartRoutine(StretchInAnimation());
}

// The view glides to the owl meanwhile: the pets hide around it, and a child would not look for one off the screen.
Routine ZDCFairyOwlStarter::StretchInAnimation() {
    co_await EndOfFrame();
    Ref<ZDCameraManager> camera = ZDCameraManager::Instance();
    float viewX = camera->CameraTransform().WorldPosition().x;
    Kit::Show(&hole->Owner());
    for (float t : Kit::Blend(1, Ease::InOutSine)) {
        if (!ZDCFairyOwlMiniGame::IsItsRoom(camera->CurrentRoom())) {
            EndSearch();
            co_return;
        }
        camera->SetCameraXPosition(Kit::Mix(viewX, WorldPositionX(), t));
        hole->SetWorldPosition(ScreenPlace::InWorld(ScreenPlace::Centre));
        hole->SetScale(Kit::Mix(Vec3{5, 5, 5}, Vec3{1, 1, 1}, t));
        co_await NextFrame();
    }
    minigame->PlayGame();
    Kit::Hide(&hole->Owner());
    stretchRoutine = {};
}

void ZDCFairyOwlStarter::ZDCameraManager_Instance_onRoomChanged(RoomInformations* info) {
    if (!ZDCFairyOwlMiniGame::IsItsRoom(info)) EndSearch();
}

void ZDCFairyOwlStarter::EndSearch() {
    if (IsSearching()) Log::Info("The owl's search was broken off.", this);
    StopRoutine(std::exchange(stretchRoutine, {}));
    Kit::Hide(&hole->Owner());
    Kit::Hide(eyesInTheDark);
    minigame->ResetMiniGame();
}

void ZDCFairyOwlStarter::Describe(TypeBuilder<ZDCFairyOwlStarter>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyOwlStarter");
    type.Base<ZDInteractive>();
    type.Field("hole", &ZDCFairyOwlStarter::hole);
    type.Field("minigame", &ZDCFairyOwlStarter::minigame);
    type.Field("eyesInTheDark", &ZDCFairyOwlStarter::eyesInTheDark);
    type.Field("startGame", &ZDCFairyOwlStarter::startGame);
}
template struct Registered<ZDCFairyOwlStarter>;
