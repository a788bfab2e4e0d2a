#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"

bool CloudSlotControllerVar::IsReachable() const { return !isLocalOnly && Device::Current().network != "none"; }

ICloudSlotController& CloudSlotControllerVar::Require(const std::shared_ptr<ICloudSlotController>& controller) {
    if (!controller) throw std::runtime_error("There is no cloud back end for the save slots");
    return *controller;
}

void CloudSlotControllerVar::Describe(TypeBuilder<CloudSlotControllerVar>& type) {
    type.Name("Game", "SaveSystem.CloudSlotControllerVar");
    type.Base<Asset>();
}
template struct Registered<CloudSlotControllerVar>;
