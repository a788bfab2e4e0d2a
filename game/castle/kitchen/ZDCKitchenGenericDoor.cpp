#include "game/castle/kitchen/ZDCKitchenGenericDoor.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCKitchenGenericDoor::OnPointerDown(Object*, Vec2) {
    isOpen = !isOpen;
    Kit::PlaySound(isOpen ? doorOpen : dorClose);
    Kit::Show(openDoor, isOpen);
    Kit::Show(closeDoor, !isOpen);
    if (Ref<BoxCollider> bcDoor = Owner().Get<BoxCollider>()) {
        bcDoor->SetOffset(isOpen ? openDoorOffset : closeDoorOffset);
        bcDoor->SetSize(isOpen ? openDoorSize : closeDoorSize);
    }
}

void ZDCKitchenGenericDoor::Describe(TypeBuilder<ZDCKitchenGenericDoor>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKitchenGenericDoor");
    type.Base<ZDInteractive>();
    type.Field("doorOpen", &ZDCKitchenGenericDoor::doorOpen);
    type.Field("dorClose", &ZDCKitchenGenericDoor::dorClose);
    type.Field("openDoor", &ZDCKitchenGenericDoor::openDoor);
    type.Field("closeDoor", &ZDCKitchenGenericDoor::closeDoor);
    type.Field("closeDoorOffset", &ZDCKitchenGenericDoor::closeDoorOffset);
    type.Field("closeDoorSize", &ZDCKitchenGenericDoor::closeDoorSize);
    type.Field("openDoorOffset", &ZDCKitchenGenericDoor::openDoorOffset);
    type.Field("openDoorSize", &ZDCKitchenGenericDoor::openDoorSize);
}
template struct Registered<ZDCKitchenGenericDoor>;
