#include "game/promotion/installs/ApplicationHandler.h"
#include <exception>
#include "engine/device/services/IPackages.h"
#include "engine/device/services/Services.h"

bool ApplicationHandler::IsAppInstalled(const std::string& identifier) try {
    return engine::Services::Packages().IsInstalled(identifier);
} catch (const std::exception&) {
    return false;
}

void ApplicationHandler::OpenApp(const std::string& identifier) try {
    engine::Services::Packages().Launch(identifier);
} catch (const std::exception&) {  // it was removed in this very moment
}
