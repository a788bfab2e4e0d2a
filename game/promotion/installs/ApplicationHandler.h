#pragma once
#include <string>

/// The other apps on the device. A device that fails to answer has none.
namespace ApplicationHandler {
bool IsAppInstalled(const std::string& identifier);
void OpenApp(const std::string& identifier);
}
