#include "game/promotion/data/ResolvedGameInfo.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"

bool ResolvedGameInfo::IsOn(std::string_view key) const {
    return DynamicPropertiesExtensions::IsOn(*Reference, key, DynamicPropertiesExtensions::IsOn(*Info, key));
}
