#include "game/menus/stores/SiblingApps.h"
#include "engine/device/Device.h"
#include "game/core/values/ScriptableValue.h"
#include "game/runtime/utilities/TovrinUtils.h"
#include "game/saving/CoreAppUtils.h"

bool SiblingApps::IsCoreAppOrCoreAppInstalled(const ScriptableStringValue& coreApp) {
    return CoreAppUtils::IsCoreApp(coreApp.Value()) || TovrinUtils::IsApplicationInstalled(coreApp.Value());
}

bool SiblingApps::LacksHub(const std::string& identifier, const ScriptableStringValue& coreApp) {
    return identifier != Device::Current().app && identifier != coreApp.Value() &&
           !IsCoreAppOrCoreAppInstalled(coreApp);
}

// TODO: the hub's popups and the parental gate are not built yet. Until they are, no store is ever opened.
void SiblingApps::OfferHub() {}

bool SiblingApps::LeadToStore(std::function<void()>) { return Device::Current().network != "none"; }
