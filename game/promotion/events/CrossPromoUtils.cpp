#include "game/promotion/events/CrossPromoUtils.h"
#include "engine/core/Random.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"

double CrossPromoUtils::ABIdentifier() {
    static const double identifier = [] {
        constexpr const char* key = "CrossPromoABIdentifier";
        const int32_t number = Settings::Has(key) ? Settings::GetInt(key) : Chance().Below(0, INT32_MAX);
        if (!Settings::Has(key)) Settings::Set(key, number);
        return number / 2147483647.0;
    }();
    return identifier;
}

int CrossPromoUtils::GetABIndex(const std::vector<FullABCustomization>& customizations, const std::string& sender) {
    for (const FullABCustomization& choice : customizations)
        if (choice.Path == sender && choice.IsMainAB) return choice.ValueIndex;
    return -1;
}

InstallTrackEntry CrossPromoUtils::CreateTrackEntry(const std::string& target, const Customizer& customizer) {
    InstallTrackEntry entry;
    entry.SenderApplication = Device::Current().app;
    entry.TargetApplication = target;
    entry.Sender = customizer.FullPath();
    entry.Customizations = customizer.GetFullCustomizations();
    entry._generateTime = Date::Now().ToBinary();
    return entry;
}
