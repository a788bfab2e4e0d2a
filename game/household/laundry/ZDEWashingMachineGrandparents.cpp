#include "game/household/laundry/ZDEWashingMachineGrandparents.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "game/behaviours/doors/ZDEDoor.h"
#include "game/core/objects/ZDClickableObject.h"

void ZDEWashingMachineGrandparents::ConnectDoor() {
    if (washingDoor->Fill(washDoor)) washDoor->onOpening.Add(this, &ZDEWashingMachineGrandparents::WashDoor_onOpening);
}

bool ZDEWashingMachineGrandparents::IsDoorShut() const { return washDoor && !washDoor->isOpen(); }

void ZDEWashingMachineGrandparents::LockDoor(bool locked) {
    if (washDoor) washDoor->isControlled = locked;
    if (!locked) doorLock = {};
}

void ZDEWashingMachineGrandparents::CloseDoor() {
    if (Ref<BoxCollider> box = washDoor->Owner().Get<BoxCollider>()) doorLock = box->Lock();
    washDoor->Close(true);
}

void ZDEWashingMachineGrandparents::Describe(TypeBuilder<ZDEWashingMachineGrandparents>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWashingMachineGrandparents");
    type.Base<WashingMachine>();
}
template struct Registered<ZDEWashingMachineGrandparents>;
