#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// A shop's double door. It opens for a tap, or for whatever is held over its socket, and closes four seconds after
/// the way is clear. It stands in the fixed part of its room.
class ZDCVillageSlidingDoor : public ZDBehaviour {
public:
    Ref<SceneObject> leftDoor, rightDoor;
    Ref<SceneObject> goToButton;  // the way through, there while it is open
    Ref<AudioClip> sound;

    void OpenDoor();
    void BeginToClose();
    void IsItClosed() { isOpen = false; }

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;  // only notices; it takes nothing in
    bool isOpen = false;
    bool canBeClosed = false;  // it has finished opening

    void HandleOnPointerDown(Object* sender, Vec2 position);
    void HandleEnter(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void HandleExit(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    Routine CloseDoor();
    void Slide(float leftX, float rightX, void (ZDCVillageSlidingDoor::*then)());

    static void Describe(TypeBuilder<ZDCVillageSlidingDoor>& type);
    friend TypeAccess;
};
