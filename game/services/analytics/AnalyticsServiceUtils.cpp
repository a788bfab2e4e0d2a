#include "game/services/analytics/AnalyticsServiceUtils.h"
#include <algorithm>
#include <cctype>
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "game/core/Engine.h"

bool AnalyticsServiceUtils::CheckIfServiceShouldWork() {
    std::string model = Device::Current().model;
    std::ranges::transform(model, model.begin(), [](unsigned char letter) { return std::tolower(letter); });
    if (model.find("huawei") == std::string::npos) return true;
    Log::Warning("The analytics service is disabled on Huawei devices");
    return false;
}
