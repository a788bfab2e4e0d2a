#pragma once
#include <string>
#include "game/core/Engine.h"

/// The phone and the apps on it.
namespace TovrinUtils {
bool IsLowEndDevice();  // up to 1549 MB of memory, or Android below API level 23
bool IsApplicationInstalled(const std::string& identifier);
void OpenApplication(const std::string& identifier);
std::string GetAndroidDirectory();  // where the app keeps its files
}
