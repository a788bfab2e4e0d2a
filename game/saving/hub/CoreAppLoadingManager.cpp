#include "game/saving/hub/CoreAppLoadingManager.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/TovrinUtils.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/ApplicationEvents.h"
#include "game/saving/CoreAppUtils.h"
#include "game/saving/hub/CoreAppPopUpHandler.h"
#include "game/saving/hub/FileInterfaceConnection.h"

void CoreAppLoadingManager::Start() {
    Log::Info("CORE APP ID: " + Device::Current().app);
    ZDSharing::SharingVersionPrefix = versionPrefix->Value();
    Log::Try([this] { Verify(); }, this);
    ApplicationEvents::Instance()->Unpause.Add(98, this, &CoreAppLoadingManager::Focus);
}

// A hub that is lost during the boot: the first scene reads files before its own manager wakes.
void CoreAppLoadingManager::Update() {
    if (CoreAppUtils::connectionToCore && !CoreAppUtils::connectionToCore->IsConnected()) CoreAppUtils::DefaultSetup();
}

void CoreAppLoadingManager::OnDestroyed() {
    ApplicationEvents::Instance()->Unpause.Remove(this, &CoreAppLoadingManager::Focus);
}

void CoreAppLoadingManager::Verify() {
    const std::string& hub = coreAppIdentifier->DefaultValue();
    if (CoreAppUtils::IsCoreApp(hub)) {
        Log::Info("CORE We are in HOME Game");
        CoreAppUtils::DefaultSetup();
    } else if (TovrinUtils::IsLowEndDevice()) {
        CoreAppUtils::DefaultSetup();
    } else if (TovrinUtils::IsApplicationInstalled(hub)) {
        Log::Info("CORE Home is installed");
        Log::Info("CORE Trying to connect to Home...");
        if (!CoreAppUtils::TryToConnectToCoreApp(hub)) {
            Log::Info("CORE Could not connect to Home -> Showing Battery Optimization Popup");
            return CoreAppPopUpHandler::instance->ShowBatteryOptimizationPopUp();
        }
    } else {
        if (!CoreAppPopUpHandler::instance) return;
        CoreAppUtils::DefaultSetup();
    }
    CoreAppUtils::applicationLoaded = true;
}

void CoreAppLoadingManager::Focus(bool&) {
    CoreAppPopUpHandler::instance->CloseAllPopUps();
    Log::Info("CORE CoreAppLoadingManager focusing");
    Log::Info(std::string("CORE The game can be loaded: ") + (CoreAppUtils::applicationLoaded ? "True" : "False"));
}

void CoreAppLoadingManager::Describe(TypeBuilder<CoreAppLoadingManager>& type) {
    type.Name("Game", "CoreApp.CoreAppLoadingManager");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("coreAppIdentifier", &CoreAppLoadingManager::coreAppIdentifier);
    type.Field("versionPrefix", &CoreAppLoadingManager::versionPrefix);
}
template struct Registered<CoreAppLoadingManager>;
