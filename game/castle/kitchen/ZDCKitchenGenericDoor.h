#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"

/// A cupboard door of two pictures, whose tap area changes with them. It belongs among a room's fixed things.
class ZDCKitchenGenericDoor : public ZDInteractive, public IFixture {
public:
    Ref<AudioClip> doorOpen, dorClose;
    Ref<SceneObject> openDoor, closeDoor;
    Vec2 closeDoorOffset{}, closeDoorSize{};
    Vec2 openDoorOffset{}, openDoorSize{};

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    bool isOpen = false;

    static void Describe(TypeBuilder<ZDCKitchenGenericDoor>& type);
    friend TypeAccess;
};
