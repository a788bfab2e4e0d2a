#include "game/runtime/TovrinUtils.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/IPackages.h"
#include "engine/device/Services.h"

namespace TovrinUtils {

bool IsLowEndDevice() {
    const Device& device = Device::Current();
    if (device.memoryMB > 1549 && device.apiLevel >= 23) return false;
    Log::Info("##### This is a low end device!!! -> It has " + std::to_string(device.memoryMB) +
              " RAM -> It is running on android OS: " + std::to_string(device.apiLevel));
    return true;
}

bool IsApplicationInstalled(const std::string& identifier) {
    try {
        return Services::Packages().IsInstalled(identifier);
    } catch (...) {
        Log::Exception(std::current_exception());
        return false;
    }
}

void OpenApplication(const std::string& identifier) {
    try {
        Services::Packages().Launch(identifier);
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

std::string GetAndroidDirectory() { return Files::AppFiles(); }

}
