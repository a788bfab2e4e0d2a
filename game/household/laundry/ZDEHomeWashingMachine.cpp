#include "game/household/laundry/ZDEHomeWashingMachine.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/core/objects/ZDClickableObject.h"

void ZDEHomeWashingMachine::ConnectDoor() {
    if (washingDoor->Fill(washDoor)) washDoor->onEndAnimReached.Add(this, &ZDEHomeWashingMachine::WashDoor_onOpening);
}

bool ZDEHomeWashingMachine::IsDoorShut() const { return washDoor && washDoor->index == 0; }

void ZDEHomeWashingMachine::LockDoor(bool locked) {
    doorLock = locked && washDoorClosedCollider ? washDoorClosedCollider->Lock() : ColliderLock();
}

void ZDEHomeWashingMachine::CloseDoor() {
    LockDoor(false);
    if (IsDoorShut()) washDoor->PlayAnimation(true);
}

void ZDEHomeWashingMachine::Describe(TypeBuilder<ZDEHomeWashingMachine>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHomeWashingMachine");
    type.Base<WashingMachine>();
    type.Field("washDoorClosedCollider", &ZDEHomeWashingMachine::washDoorClosedCollider);
}
template struct Registered<ZDEHomeWashingMachine>;
