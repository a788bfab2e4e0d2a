#include "game/menus/stores/SiblingApps.h"
#include "engine/device/Device.h"
#include "game/core/utilities/TovrinUtils.h"
#include "game/core/values/ScriptableValue.h"
#include "game/saving/CoreAppUtils.h"
#include "game/saving/popups/IParentalControl.h"
#include "game/saving/popups/UICanvasMainScene.h"
#include "game/saving/popups/UICoreDownloadPopUp.h"

bool SiblingApps::IsCoreAppOrCoreAppInstalled(const ScriptableStringValue& coreApp) {
    return CoreAppUtils::IsCoreApp(coreApp.Value()) || TovrinUtils::IsApplicationInstalled(coreApp.Value());
}

bool SiblingApps::LacksHub(const std::string& identifier, const ScriptableStringValue& coreApp) {
    return identifier != Device::Current().app && identifier != coreApp.Value() &&
           !IsCoreAppOrCoreAppInstalled(coreApp);
}

void SiblingApps::OfferHub() { UICanvasMainScene::Instance->downloadPopUp->Show(); }

bool SiblingApps::LeadToStore(std::function<void()> openStoreLink) {
    if (Device::Current().network == "none") {
        UICanvasMainScene::Instance->ConnectionError();
        return false;
    }
    if (auto canvas = UICanvasMainScene::Instance) canvas->screenParentalControl->Show(std::move(openStoreLink));
    return true;
}
