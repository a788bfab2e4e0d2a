#include "game/wizard/dozaz/ZDCWizardDozazManager.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

void ZDCWizardDozazManager::Start() {
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardDozazManager::HandleRoomChanged);
}

void ZDCWizardDozazManager::HandleRoomChanged(RoomInformations* room) {
    StopRoutines();
    Kit::MoveToSocket(InTheDoor(), commonSocket);
    SetDoorOpen(false);
    currentDoor = nullptr;
    if (!room || !doors || !commonSocket || commonSocket->Count() == 0) return;

    Kit::EachBelow<ZDEClickObjectAnimation>(&doors->Owner(), Inactive::Skip, [&](ZDEClickObjectAnimation& door) {
        if (door.WorldPositionX() > room->leftLimit && door.WorldPositionX() < room->rightLimit) currentDoor = &door;
    });
    if (DoorSocket()) StartRoutine(ShowDozaz());
}

Routine ZDCWizardDozazManager::ShowDozaz() {
    while (commonSocket->Count() > 0) {
        co_await Seconds(Chance().Between(3.f, 7.f));
        if (!InTheDoor()) Kit::MoveToSocket(Kit::AnyOf(commonSocket->DraggablesList()), DoorSocket());
        SetDoorOpen(true);

        co_await Seconds(Chance().Between(3.f, 5.f));
        while (InTheDoor() && InTheDoor()->IsPressed()) co_await NextFrame();
        if (Ref<ZDDraggableObject> dozaz = InTheDoor()) {
            SetDoorOpen(false);
            Kit::MoveToSocket(dozaz, commonSocket);
        }
        co_await Seconds(Chance().Between(10.f, 15.f));
    }
}

Ref<ZDSocket> ZDCWizardDozazManager::DoorSocket() const {
    return currentDoor ? currentDoor->Owner().Below<ZDSocket>(Inactive::Include) : nullptr;
}

// Also the one on whom a finger has shut the door.
Ref<ZDDraggableObject> ZDCWizardDozazManager::InTheDoor() const {
    Ref<ZDSocket> socket = DoorSocket();
    return socket ? socket->Owner().Below<ZDDraggableObject>(Inactive::Include) : nullptr;
}

void ZDCWizardDozazManager::SetDoorOpen(bool isOpen) {
    if (currentDoor && (currentDoor->index != 0) != isOpen) currentDoor->PlayAnimation(true);
}

void ZDCWizardDozazManager::Describe(TypeBuilder<ZDCWizardDozazManager>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDozazManager");
    type.Base<ZDBehaviour>();
    type.Field("commonSocket", &ZDCWizardDozazManager::commonSocket);
    type.Field("doors", &ZDCWizardDozazManager::doors);
}
template struct Registered<ZDCWizardDozazManager>;
