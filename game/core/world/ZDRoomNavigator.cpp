#include "game/core/world/ZDRoomNavigator.h"
#include <algorithm>
#include <vector>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Touches.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/world/RoomStateUpdateBehaviour.h"
#include "game/core/world/ZDGameManager.h"

static constexpr float ChangeDelay = 0.2f;

/// Only there a page that is opened at the same time keeps the arrow from leading on: it would come to lie over a room.
/// What opens in the rooms may lie over any of them, or leaves with its own.
static bool IsOnTitle() {
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    return room && room->IsTitle();
}

void ZDRoomNavigator::Start() {
    if (!spriteRenderer) spriteRenderer = Owner().Get<SpriteRenderer>();
    EnableCollider();
    OnPointerDown.Add(this, &ZDRoomNavigator::HandlePointerClick);
    if (auto game = ZDGameManager::Instance()) game->unfocused.Add(this, &ZDRoomNavigator::Stay);
    if (spriteRenderer) EnableArrow1();
}

void ZDRoomNavigator::OnDestroyed() {
    CancelCalls();
    OnPointerDown.Remove(this, &ZDRoomNavigator::HandlePointerClick);
}

void ZDRoomNavigator::EnableCollider() {
    if (Ref<Collider> collider = EventCollider()) collider->SetEnabled(true);
}

void ZDRoomNavigator::EnableArrow1() {
    if (arrowSprites.empty()) return;
    spriteRenderer->sprite = arrowSprites[0];
    CallLater(&ZDRoomNavigator::EnableArrow2, 0.5f);
}

void ZDRoomNavigator::EnableArrow2() {
    if (arrowSprites.size() < 2) return;
    spriteRenderer->sprite = arrowSprites[1];
    CallLater(&ZDRoomNavigator::EnableArrow1, 0.5f);
}

void ZDRoomNavigator::HandlePointerClick(Object*, Vec2) {
    if (!ZDGameManager::Instance()->GameStarted) return;
    if (IsOnTitle()) Touches::Rest(2 * ChangeDelay);  // one button at a time
    Tweens::Start(&Owner(), {.kind = TweenKind::PunchScale, .to = Vec2{1.1f, 1.1f}, .time = 0.2f});
    StartRoutine(YChangeRoom());
}

void ZDRoomNavigator::Stay(Object*) { StopRoutines(); }

Routine ZDRoomNavigator::YChangeRoom() {
    auto cameraManager = ZDCameraManager::Instance();
    std::vector<Ref<IInput>> carried = cameraManager->GetCurrentObjects();
    co_await Seconds(ChangeDelay);
    if (IsOnTitle() && Touches::FrontAt(Camera::Main()->WorldToScreen(Place().WorldPosition())))
        co_return;  // one was just opened over it
    // What a finger has only touched since the tap stays in its room.
    for (const Ref<IInput>& held : cameraManager->GetCurrentObjects())
        if (auto* thing = dynamic_cast<ZDDraggableObject*>(held.Get());
            thing && std::ranges::find(carried, held) == carried.end()) {
            if (thing->isMoving) cameraManager->DropDraggable(thing);
            else thing->LetGo();
        }
    ChangeRoomLikeATap();
}

void ZDRoomNavigator::ChangeRoom(bool useDelay, bool isCalledByDraggable) {
    if (isCalledByDraggable && ignoreRoomChangeByDraggable) return;
    if (Ref<Collider> collider = EventCollider()) collider->SetEnabled(false);

    auto cameraManager = ZDCameraManager::Instance();
    auto memory = RoomStateUpdateBehaviour::Instance();
    bool wentBack = false;
    if (navigateToLastRoom && memory) {
        std::string last = memory->LastRoom();
        wentBack = !last.empty() && cameraManager->GoToRoom(last, memory->LastRoomPercent(), 0);
    }
    if (!wentBack) {
        if (RoomInformations* current = cameraManager->CurrentRoom(); current && keepRelativeCameraPosition)
            startLocation = current->PartOfWidth(current->navigator);
        cameraManager->GoToRoom(goToRoom, startLocation, useDelay ? delay : 0);
    }
    CallLater(&ZDRoomNavigator::EnableCollider, 2);
}

void ZDRoomNavigator::Describe(TypeBuilder<ZDRoomNavigator>& type) {
    type.Name("Game", "Zandrel.Core.ZDRoomNavigator");
    type.Base<ZDClickableObject>();
    type.Field("arrowSprites", &ZDRoomNavigator::arrowSprites);
    type.Field("delay", &ZDRoomNavigator::delay);
    type.Field("goToRoom", &ZDRoomNavigator::goToRoom);
    type.Field("spriteRenderer", &ZDRoomNavigator::spriteRenderer);
    type.Field("startLocation", &ZDRoomNavigator::startLocation);
    type.Field("keepRelativeCameraPosition", &ZDRoomNavigator::keepRelativeCameraPosition);
    type.Field("ignoreAutomaticRoomChange", &ZDRoomNavigator::ignoreAutomaticRoomChange);
    type.Field("ignoreRoomChangeByDraggable", &ZDRoomNavigator::ignoreRoomChangeByDraggable);
    type.Field("navigateToLastRoom", &ZDRoomNavigator::navigateToLastRoom);
    type.Method("ChangeRoom", &ZDRoomNavigator::ChangeRoom);
    type.Method("EnableCollider", &ZDRoomNavigator::EnableCollider);
    type.Method("EnableArrow1", &ZDRoomNavigator::EnableArrow1);
    type.Method("EnableArrow2", &ZDRoomNavigator::EnableArrow2);
}
template struct Registered<ZDRoomNavigator>;
