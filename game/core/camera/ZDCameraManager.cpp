#include "game/core/camera/ZDCameraManager.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Touches.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDGameManager.h"

// This file holds what both halves share; ZDCameraManagerFingers.cpp routes the touches and
// ZDCameraManagerRooms.cpp moves the camera.

void ZDCameraManager::HandleStart() {
    // The manager outlives scenes: fingers that lifted in between would keep dead objects.
    inputsWithObjects.clear();
    inputsWithoutObjects.clear();
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDCameraManager::DropAllObjects);
    PrepareCameras();
    Touches::hitsRoom = [](Vec2 screen) {
        Ref<ZDCameraManager> cameras = ZDGameManager::Instance() ? Instance() : nullptr;
        return cameras && GetObjectAtPosition(cameras->GameCamera().ScreenToWorld(screen), cameras->interactiveLayer);
    };
}

void ZDCameraManager::HandleUpdate() {
    PointerMultiInput();
    HandleScrollAndSlide(true);
}

Ref<ZDCameraBounds> ZDCameraManager::CameraBounds() { return CameraTransform().Owner().Get<ZDCameraBounds>(); }

Camera& ZDCameraManager::GameCamera() { return *ZDGameManager::Instance()->gameCamera; }
Transform& ZDCameraManager::CameraTransform() { return GameCamera().Place(); }

void ZDCameraManager::HitCamera() {
    if (Ref<ZDCameraBounds> bounds = CameraBounds()) bounds->Shake();
}

void ZDCameraManager::Describe(TypeBuilder<ZDCameraManager>& type) {
    type.Name("Game", "Zandrel.Core.ZDCameraManager");
    type.Base<Asset, IManager>();
    type.Field("interactiveLayer", &ZDCameraManager::interactiveLayer);
    type.Field("scrollSpeed", &ZDCameraManager::scrollSpeed);
    type.Event("onPointerDown", &ZDCameraManager::onPointerDown);
    type.Event("onPointerStay", &ZDCameraManager::onPointerStay);
    type.Event("onPointerUp", &ZDCameraManager::onPointerUp);
    type.Event("onPointerDownUnderMenu", &ZDCameraManager::onPointerDownUnderMenu);
    type.Event("onUnderMoved", &ZDCameraManager::onUnderMoved);
    type.Event("onRoomAfterChanged", &ZDCameraManager::onRoomAfterChanged);
    type.Event("onRoomChanged", &ZDCameraManager::onRoomChanged);
    type.Event("onCameraMoved", &ZDCameraManager::onCameraMoved);
    type.Method("DropAllObjects", &ZDCameraManager::DropAllObjects);
    type.Method("HitCamera", &ZDCameraManager::HitCamera);
}
template struct Registered<ZDCameraManager>;
