#pragma once
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;
class ZDDraggableObject;
class ZDEClickObjectAnimation;
class ZDSocket;

/// Lets the little creatures that wait in a common socket peep out of a door of the room that is shown, again and
/// again. One that a finger takes out of the door stays out.
class ZDCWizardDozazManager : public ZDBehaviour {
public:
    Ref<ZDSocket> commonSocket;
    Ref<Transform> doors;  // each is a frame animation that is shut at frame 0, with a socket somewhere below it

protected:
    void Start() override;

private:
    Ref<ZDEClickObjectAnimation> currentDoor;

    void HandleRoomChanged(RoomInformations* room);
    Routine ShowDozaz();
    Ref<ZDSocket> DoorSocket() const;
    Ref<ZDDraggableObject> InTheDoor() const;
    void SetDoorOpen(bool isOpen);

    static void Describe(TypeBuilder<ZDCWizardDozazManager>& type);
    friend TypeAccess;
};
