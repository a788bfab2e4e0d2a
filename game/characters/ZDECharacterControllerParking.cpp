#include <algorithm>
#include <vector>
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/characters/DollWings.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/parking/ZDEVisibility.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/Luggage.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Objects.h"

// A doll stays within reach. When its place leaves the view it goes to the shelf, and its view tracker keeps the
// place for it; when the tracker comes into view, the doll is put back as it was. A doll that the player has put on
// the shelf has no place: its tracker stays with it.

namespace {
constexpr Vec3 OutOfSight{-999, -999, 0};

bool HasFingerLifted() {
    return std::ranges::any_of(Fingers::All(), [](const Finger& finger) {
        return finger.phase == FingerPhase::Ended && !Fingers::IsOverInterface(finger.id);
    });
}
}

void ZDECharacterController::PrepareForShelf() {
    if (auto menu = BottomMenu::Instance()) menu->AddMenuGroup(GetGroupString());
    gap.Make(Owner());
    for (ZDSocket* socket : {socketData.leftHand, socketData.rightHand, socketData.outfit, socketData.accesory}) {
        if (!socket) continue;
        socket->OnReceivedObject.Add(this, &ZDECharacterController::SocketUpdated);
        socket->OnRemovedObject.Add(this, &ZDECharacterController::SocketUpdated);
    }
}

// ---- the tracker

Ref<ZDEVisibility> ZDECharacterController::Visibility() {
    if (visibility) return visibility;
    Transform* copied = DraggableObject()->Sprites()->Place().Child("Visibility");  // never that of a doll it carries
    if (copied) visibility = copied->Owner().Get<ZDEVisibility>();
    else visibility = &SceneObject::Create("Visibility").Add<ZDEVisibility>();
    Kit::NeverSave(&visibility->Owner());
    SetVisibilityParent();
    visibility->onVisibility.Add(this, &ZDECharacterController::VisibilityStatusChanged);
    visibility->onDestroy.Add(this, &ZDECharacterController::DestroyVisibility);
    return visibility;
}

bool ZDECharacterController::HasTrackerWithIt() {
    return Visibility()->Place().Parent() == &DraggableObject()->Sprites()->Place();
}

void ZDECharacterController::SetVisibilityParent() {
    Visibility()->Place().SetParent(&DraggableObject()->Sprites()->Place());
    FitTracker();
}

void ZDECharacterController::FitTracker() {
    ZDDraggableObject& draggable = *DraggableObject();
    Rectangle bounds = ZDUtilities::CalculateBoundsFromRenderers(draggable, draggable.Physics()->customBounds);
    Visibility()->Place().SetWorldPosition({bounds.center(), WorldPositionZ()});
    visibility->width = bounds.width;
}

void ZDECharacterController::SocketUpdated(Object*, ZDDraggableObject*) { OutlineChanged(); }

void ZDECharacterController::OutlineChanged() {
    if (visibility && HasTrackerWithIt() && !IsInMenu()) FitTracker();
}

// A tracker that dies in a room takes its doll along: the room has gone.
void ZDECharacterController::DestroyVisibility() {
    if (auto menu = BottomMenu::Instance()) menu->RemoveIfInMenu(GetGroupString(), Owner());
    if (!ZDUtilities::IsChildOf(*visibility, *this)) Destroy(&Owner());
}

// ---- parking

bool ZDECharacterController::IsInMenu() {
    auto menu = BottomMenu::Instance();
    return menu && menu->ContainsObject(GetGroupString(), Owner());
}

bool ZDECharacterController::OwnedByMenu() { return HasTrackerWithIt() && IsInMenu(); }

void ZDECharacterController::VisibilityStatusChanged(bool status) { VisibilityStatusChanged(status, false); }
void ZDECharacterController::PullOutFromMenu() {
    const bool isVisible = true, pull = true;
    VisibilityStatusChanged(isVisible, pull);
}

void ZDECharacterController::FetchPassengers(const ZDSocket& place) {
    for (const Ref<ZDDraggableObject>& passenger : std::vector(place.DraggablesList()))
        if (Ref<ZDECharacterController> doll = passenger ? passenger->Owner().Get<ZDECharacterController>() : nullptr;
            doll && doll->IsInMenu()) {
            doll->PullOutFromMenu();
            doll->Visibility()->isVisibleStatus = ZDEVisibility::VisibleStatus::Unknown;  // it reports anew
        }
}

void ZDECharacterController::VisibilityStatusChanged(bool status, bool pull) {
    auto menu = BottomMenu::Instance();
    if (!menu || forcedHidden || !addToMenu) return;
    if (!status) return Park(*menu);

    if (!HasTrackerWithIt()) {
        if (menu->RemoveIfInMenu(GetGroupString(), Owner())) RestoreState(true);
    } else if (pull) {
        visibility->isVisibleStatus = ZDEVisibility::VisibleStatus::Visible;  // so it will report the doll's absence
        MoveIntoSavedRoom(*menu);
    }
    if (hasShampooPS() && _shampooAudio) _shampooAudio->Play();
}

void ZDECharacterController::Park(BottomMenu& menu) {
    if (IsInMenu()) return;
    if (ZDDraggableObject::IsInFinger(*this)) {
        visibility->isVisibleStatus = ZDEVisibility::VisibleStatus::Unknown;  // it will report again
        return;
    }
    ZDDraggableObject& draggable = *DraggableObject();
    SaveState();
    savedKinematic = draggable.Physics()->Kinematic();
    draggable.Physics()->SetKinematic(true);
    Transform& tracker = Visibility()->Place();
    tracker.SetParent(Place().Parent());
    tracker.SetIndex(Place().Index());
    ChangeState(CharState::Standing);  // when the tracker has gone: it keeps the place of the sleeper
    ZDUtilities::FreeTransform(*this);
    draggable.UpdateSorting(BottomMenu::OrderOnShelf, SpriteLayer::S_DRAGGABLE);

    menu.AddObjectToMenu(GetGroupString(), Owner(), BottomMenu::Slot::First, BottomMenu::Arrival::Snap);
    OnBecameInvisible.Raise(this);
    if (hasShampooPS() && _shampooAudio) _shampooAudio->Stop();
}

// Saves hold only what stands in a room. A doll of this game that has no place waits in the last one in which she was
// seen, far out of sight.
void ZDECharacterController::MoveIntoSavedRoom(BottomMenu& menu) {
    Ref<ZDShareItem> share = Owner().Get<ZDShareItem>();
    if (!share || !share->shareInformations.BelongToThisGame() || !(IsInMenu() || !Place().Parent())) return;
    Ref<ZDRoom> room = lastRoom;
    auto takesDolls = [](const ZDRoom& each) {
        return each.SaveHierarchy && each.RoomTag.RoomName.find("GPS") == std::string::npos;
    };
    if (!(room && room->SaveHierarchy) && !ZDRoom::TryGet(room, takesDolls)) return;
    menu.RemoveObjectFromMenu(GetGroupString(), Owner());
    Place().SetParent(&room->SaveHierarchy->Place());
    Place().SetPosition(OutOfSight);
}

void ZDECharacterController::SaveState() {
    savedParent = Place().Parent();
    savedPos = Place().Position();
    savedScale = Place().Scale();
    savedRotation = Place().Rotation();
    savedState = _charState;
    lastOrder = DraggableObject()->SortingOrder();
}

void ZDECharacterController::RestoreState(bool fullRestore) {
    int index = Visibility()->Place().Index();
    SetVisibilityParent();
    if (fullRestore) {
        Place().SetParent(savedParent);
        Place().SetIndex(index);
        Place().SetPosition(savedPos);
        Place().SetScale(savedScale);
        Place().SetRotation(savedRotation);
        DraggableObject()->UpdateSorting(lastOrder, SpriteLayer::S_INTERACTIVE);
        ChangeState(savedState);
        draggableObject->Physics()->SetKinematic(savedKinematic);
    }
    OnBecameVisible.Raise(this);
}

void ZDECharacterController::GiveUpPlace() {
    if (Ref<ZDRoom> room = Owner().Above<ZDRoom>()) lastRoom = room;
    else if (const RoomInformations* shown = ZDCameraManager::Instance()->CurrentRoom(); shown && !IsInMenu())
        lastRoom = shown->room;  // she comes out of a finger
    // Narrow in a balloon's basket, and she may come out of it far from there.
    if (Ref<SceneObject> wings = DollWings::GetWings(this)) DollWings::SetSpan(*wings, 1);
    SetVisibilityParent();
    ZDUtilities::FreeTransform(*this);
    _charState = CharState::Sitting;  // so that the change to standing runs in any case
    ChangeState(CharState::Standing);
    DraggableObject()->Physics()->SetKinematic(true);
    draggableObject->UpdateSorting(BottomMenu::OrderOnShelf, SpriteLayer::S_DRAGGABLE);
}

void ZDECharacterController::ForceAddToMenu(BottomMenu::Slot slot, BottomMenu::Arrival arrival, bool putInAnyCategory) {
    GiveUpPlace();
    BottomMenu::Instance()->AddObjectToMenu(putInAnyCategory ? "" : GetGroupString(), Owner(), slot, arrival);
}

void ZDECharacterController::SendToShelf() {
    if (forcedHidden) return;  // her lock sends her again when the spell ends
    PullOutFromMenu();         // to where she was seen last
    ZDDraggableObject& draggable = *DraggableObject();
    draggable.LetGo();
    if (Ref<ZDSocket> seat = draggable.HoldingSocket()) seat->Discard(&draggable);  // others may sit there too
    Place().SetRotation({});
    ChangeToStanding();  // who sleeps has put her clothes away
    Luggage::Leave(draggable);
    ForceAddToMenu(BottomMenu::Slot::First, BottomMenu::Arrival::Snap);
}

void ZDECharacterController::ForceAddToMenu(bool toClosest, bool snap, bool putInAnyCategory) {
    ForceAddToMenu(toClosest ? BottomMenu::Slot::Closest : BottomMenu::Slot::First,
                   snap ? BottomMenu::Arrival::Snap : BottomMenu::Arrival::Glide, putInAnyCategory);
}

void ZDECharacterController::ForceAddToChar(bool toClosest, bool snap, bool putInAnyCategory) {
    if (IsInMenu()) GiveUpPlace();
    else ForceAddToMenu(toClosest, snap, putInAnyCategory);
}

Vec2 ZDECharacterController::GetOffsetInMenu() {
    if (const SpriteRenderer* body = visualData.bodyRenderer; supportColliderOffset == 0 && body && body->sprite) {
        float height = body->sprite->rectangle.height / body->sprite->pixelsPerUnit;
        supportColliderOffset = height / 2 * body->Place().Scale().y + 0.5f;
    }
    return {0, supportColliderOffset};
}

// ---- by hand

void ZDECharacterController::TakeOffShelf() {
    FitTracker();
    auto menu = BottomMenu::Instance();
    if (!menu || !menu->RemoveIfInMenu(GetGroupString(), Owner())) return;
    DraggableObject()->Sprites()->SetScale({1, 1});
    Ref<ZDPlacementCollider> left = ZDPlacementCollider::Under(*Visibility());
    RestoreState(false);
    if (left) left->UpdateOrdering();
}

void ZDECharacterController::ComeOffShelf(Vec2 ground) {
    TakeOffShelf();
    if (Ref<ZDShareItem> share = Owner().Get<ZDShareItem>()) share->UpdateCurrentGame();
    SetWorldPosition(ground);
    SetWorldPositionY(2 * ground.y - DraggableObject()->Physics()->Foot());  // by its feet
    DraggableObject()->BeginDrop();
}

bool ZDECharacterController::IsReadyToGoInMenu() { return gap.IsOpen(); }

void ZDECharacterController::CheckMenu(Vec2 finger) {
    auto menu = BottomMenu::Instance();
    if (menu && menu->isVisible) gap.Follow(*DraggableObject(), finger.y < 0);
}

// The finger decides. Held by her head, she may well stand on the rug while her feet hang over the shelf.
void ZDECharacterController::DropOntoShelf(Vec2 finger) {
    gap.Close(Owner());
    auto menu = BottomMenu::Instance();
    if (!menu || !menu->isVisible || DraggableObject()->HaveASocketParent() || finger.y >= 0) return;
    // One that the game takes out of the hand is never deleted.
    ForceAddToMenu(BottomMenu::Slot::Closest, BottomMenu::Arrival::Glide, HasFingerLifted());
    onManualAddToMenu.Raise(this);
}
