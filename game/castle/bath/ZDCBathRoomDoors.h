#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A door of two objects, open and shut. Each carries one of these, and gives way to the other at a tap.
class ZDCBathRoomDoors : public ZDInteractive {
public:
    Ref<AudioClip> acOpen, acClosed;
    Ref<SceneObject> isOpen, isClosed;
    bool boolOpen = false;  // this is the open one

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCBathRoomDoors>& type);
    friend TypeAccess;
};
