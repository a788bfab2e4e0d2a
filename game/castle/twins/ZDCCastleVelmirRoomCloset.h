#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// A closet whose doors all open and shut together, whichever is tapped.
class ZDCCastleVelmirRoomCloset : public ZDBehaviour {
public:
    Ref<AudioClip> doorOpen, dorClose;
    std::vector<Ref<SceneObject>> openDoor, closeDoor;  // what is shown in each state
    // For the tap areas of those objects. Of each list only the last entry counts, and for all of them.
    std::vector<Vec2> closeDoorOffset, closeDoorSize, openDoorOffset, openDoorSize;
    std::vector<Ref<ZDClickableObject>> doorclick;

protected:
    void Start() override;

private:
    bool isOpen = false;

    void Doorclick_OnPointerDown(Object* sender, Vec2 position);
    void OpenDoor(bool playSound);
    void CloseDoor(bool playSound);
    void SetOpen(bool open);

    static void Describe(TypeBuilder<ZDCCastleVelmirRoomCloset>& type);
    friend TypeAccess;
};
