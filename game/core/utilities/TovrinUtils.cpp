#include "game/core/utilities/TovrinUtils.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/services/IPackages.h"
#include "engine/device/services/Services.h"

namespace TovrinUtils {

bool IsLowEndDevice() {
    const Device& device = Device::Current();
    if (device.memoryMB > 1549 && device.apiLevel >= 23) return false;
    Log::Info("##### This is a low end device!!! -> It has " + std::to_string(device.memoryMB) +
              " RAM -> It is running on android OS: " + std::to_string(device.apiLevel));
    return true;
}

bool IsApplicationInstalled(const std::string& identifier) {
    bool isInstalled = false;
    Log::Try([&] { isInstalled = Services::Packages().IsInstalled(identifier); });
    return isInstalled;
}

void OpenApplication(const std::string& identifier) {
    Log::Try([&] { Services::Packages().Launch(identifier); });
}

std::string GetAndroidDirectory() { return Files::AppFiles(); }

}
