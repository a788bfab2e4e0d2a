#include "game/castle/twins/ZDCCastleVelmirRoomCloset.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static void ShapeClosetDoors(const std::vector<Ref<SceneObject>>& doors, const std::vector<Vec2>& offsets,
                             const std::vector<Vec2>& sizes) {
    for (const auto& door : doors)
        if (Ref<BoxCollider> area = door ? door->Get<BoxCollider>() : nullptr) {
            if (!offsets.empty()) area->SetOffset(offsets.back());
            if (!sizes.empty()) area->SetSize(sizes.back());
        }
}

void ZDCCastleVelmirRoomCloset::Start() {
    for (const auto& door : doorclick)
        if (door) door->OnPointerDown.Add(this, &ZDCCastleVelmirRoomCloset::Doorclick_OnPointerDown);
    isOpen ? OpenDoor(false) : CloseDoor(false);  // as it was saved
}

void ZDCCastleVelmirRoomCloset::Doorclick_OnPointerDown(Object*, Vec2) {
    if (isOpen) CloseDoor(true);
    else OpenDoor(true);
}

void ZDCCastleVelmirRoomCloset::OpenDoor(bool playSound) {
    if (playSound) Kit::PlaySound(doorOpen);
    ShapeClosetDoors(openDoor, openDoorOffset, openDoorSize);
    SetOpen(true);
}

void ZDCCastleVelmirRoomCloset::CloseDoor(bool playSound) {
    if (playSound) Kit::PlaySound(dorClose);
    ShapeClosetDoors(closeDoor, closeDoorOffset, closeDoorSize);
    SetOpen(false);
}

void ZDCCastleVelmirRoomCloset::SetOpen(bool open) {
    isOpen = open;
    for (const auto& door : openDoor) Kit::Show(door, open);
    for (const auto& door : closeDoor) Kit::Show(door, !open);
}

void ZDCCastleVelmirRoomCloset::Describe(TypeBuilder<ZDCCastleVelmirRoomCloset>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleVelmirRoomCloset");
    type.Base<ZDBehaviour>();
    type.Field("doorOpen", &ZDCCastleVelmirRoomCloset::doorOpen);
    type.Field("dorClose", &ZDCCastleVelmirRoomCloset::dorClose);
    type.Field("openDoor", &ZDCCastleVelmirRoomCloset::openDoor);
    type.Field("closeDoor", &ZDCCastleVelmirRoomCloset::closeDoor);
    type.Field("closeDoorOffset", &ZDCCastleVelmirRoomCloset::closeDoorOffset);
    type.Field("closeDoorSize", &ZDCCastleVelmirRoomCloset::closeDoorSize);
    type.Field("openDoorOffset", &ZDCCastleVelmirRoomCloset::openDoorOffset);
    type.Field("openDoorSize", &ZDCCastleVelmirRoomCloset::openDoorSize);
    type.Field("doorclick", &ZDCCastleVelmirRoomCloset::doorclick);
    type.Field("isOpen", &ZDCCastleVelmirRoomCloset::isOpen);
}
template struct Registered<ZDCCastleVelmirRoomCloset>;
