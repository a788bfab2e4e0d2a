#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"

/// Switches the box collider of its object on and off with a door, so that what lies behind can only be reached
/// while it is open. Until the first tap the collider is as the scene or the save has it.
class ZDEOnDoorOpens : public ZDBehaviour {
public:
    RComponent door;

    void HandleOpening(Object* sender);
    void HandleClosing(Object* sender);

protected:
    void Start() override;

private:
    Routine YFollowDoor();

    static void Describe(TypeBuilder<ZDEOnDoorOpens>& type);
    friend TypeAccess;
};
