#include "game/saving/CoreAppUtils.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/StartUp.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"

namespace {
// Without the hub app this game's files and those of its sisters lie in one folder of the device.
const bool localFilesAtStart = StartUp::BeforeFirstScene(0, [] {
    AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(Files::AppFiles()));
    CoreAppUtils::applicationLoaded = true;
});
}

bool CoreAppUtils::IsCoreApp(const std::string& identifier) { return Device::Current().app == identifier; }
