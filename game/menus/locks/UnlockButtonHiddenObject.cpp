#include "game/menus/locks/UnlockButtonHiddenObject.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/menus/locks/Reveal.h"

static constexpr Vec3 HiddenThingsPlace{0, 900, 0};

bool UnlockButtonHiddenObject::IsParked() const {
    auto holder = Owner().Above<ZDDraggableObject>();
    return holder && holder->LocalPositionY() == HiddenThingsPlace.y;
}

void UnlockButtonHiddenObject::Start() {
    BaseUnlockButton::Start();
    if (IsParked()) isUnlocked = false;  // also when the tag was opened after the last save, or in another game
    if (auto cameras = ZDCameraManager::Instance())
        cameras->onRoomAfterChanged.Add(this, &UnlockButtonHiddenObject::RoomEntered);
}

void UnlockButtonHiddenObject::RoomEntered(RoomInformations*) {
    if (!isUnlocked && ShouldBeUnlocked()) Unlock(true);
}

void UnlockButtonHiddenObject::MoveButtonAndLock(bool moveToMenu) {
    if (auto holder = Owner().Above<ZDDraggableObject>()) {
        holder->LetGo();
        if (auto socket = Kit::SocketOf(*holder)) socket->Discard(holder);
        holder->StayPut();
        holder->Place().SetPosition(HiddenThingsPlace);
    }
    BaseUnlockButton::MoveButtonAndLock(moveToMenu);
}

void UnlockButtonHiddenObject::MoveButtonBackAndUnlock() {
    shouldMoveToMenu = false;
    BaseUnlockButton::MoveButtonBackAndUnlock();
}

Vec3 UnlockButtonHiddenObject::PlaceToAppear(const EdgeCollider& floor) const {
    return Reveal::MiddleOfView(floor, spawnPositionOffset);
}

void UnlockButtonHiddenObject::Unlock(bool newState) {
    if (!isUnlocked && newState) {
        auto holder = Owner().Above<ZDDraggableObject>();
        Ref<EdgeCollider> floor = Reveal::FloorOfCurrentRoom();
        if (!holder || !floor) return;
        holder->Place().SetWorldPosition(PlaceToAppear(*floor));
        Reveal::DropOn(*floor, *holder);
    }
    BaseUnlockButton::Unlock(newState);
}

void UnlockButtonHiddenObject::Describe(TypeBuilder<UnlockButtonHiddenObject>& type) {
    type.Name("Game", "UnlockButtonHiddenObject");
    type.Base<BaseUnlockButton>();
    type.Field("spawnPositionOffset", &UnlockButtonHiddenObject::spawnPositionOffset);
}
template struct Registered<UnlockButtonHiddenObject>;
