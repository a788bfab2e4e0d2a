#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "game/saving/slots/cloud/ICloudSlotController.h"

bool CloudSlotControllerVar::IsReachable() const { return !isLocalOnly && Device::Current().network != "none"; }

std::string CloudSlotControllerVar::Account() const { return isLocalOnly || !Value() ? "" : Value()->Account(); }

ICloudSlotController& CloudSlotControllerVar::Require(const std::shared_ptr<ICloudSlotController>& controller) {
    if (!controller) throw std::runtime_error("There is no cloud back end for the save slots");
    return *controller;
}

Task<> CloudSlotControllerVar::WaitBriefly(std::function<bool()> isOver, CancelToken token, float longestWait) const {
    constexpr float LongestSilence = 1.5f;
    const std::shared_ptr<ICloudSlotController> server = Value();
    int answers = server ? server->Answers() : 0;
    float silence = 0;
    for (float wait = 0; !isOver() && silence < LongestSilence && wait < longestWait; wait += Clock::FrameTime) {
        co_await NextFrame(token);
        silence += Clock::FrameTime;
        if (server && std::exchange(answers, server->Answers()) != answers) silence = 0;
    }
}

void CloudSlotControllerVar::Describe(TypeBuilder<CloudSlotControllerVar>& type) {
    type.Name("Game", "SaveSystem.CloudSlotControllerVar");
    type.Base<Asset>();
}
template struct Registered<CloudSlotControllerVar>;
