#include "game/saving/hub/CoreAppInGameManager.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/sharing/SaveFolderNameBehaviour.h"
#include "game/core/utilities/TovrinUtils.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/ApplicationEvents.h"
#include "game/core/world/ZDGameManager.h"
#include "game/saving/CoreAppUtils.h"
#include "game/saving/ZDSaveManager.h"
#include "game/saving/hub/CoreAppPopUpHandler.h"
#include "game/saving/hub/FileInterfaceConnection.h"

static Task<> LoadAgain(Ref<CoreAppInGameManager> scene) {
    while (!Fingers::All().empty()) co_await NextFrame();  // nothing is taken out of a finger
    if (scene) Scenes::Load(Scenes::Active().Name());
}

void CoreAppInGameManager::Wake() {
    if (TovrinUtils::IsLowEndDevice()) {
        Log::Info("CORE Destroying CoreAppInGameManager");
        return Destroy(this);
    }
    ApplicationEvents::Instance()->Unpause.Add(98, this, &CoreAppInGameManager::Focus);
    _connection = CoreAppUtils::connectionToCore;
    if (!_connection) return;

    if (!_connection->IsConnected()) {
        Log::Info(
            TovrinUtils::IsApplicationInstalled(coreAppIdentifier->DefaultValue())
                ? "CORE CoreAppInGameManager -> Home IS installed -> maybe we need a battery optimization popup here"
                : "CORE CoreAppInGameManager -> Home IS NOT installed -> maybe we need a download popup here");
        CoreAppUtils::DisposeConnection();
        CoreAppUtils::UseLocalFiles();
    }
    // However the service is lost, nothing can be saved through it any more.
    for (Event<>* loss : {&_connection->OnDisconnected, &_connection->OnDied, &_connection->OnNullBinding})
        loss->Add(this, &CoreAppInGameManager::Disconnected);
}

void CoreAppInGameManager::OnDestroyed() {
    ApplicationEvents::Instance()->Unpause.Remove(this, &CoreAppInGameManager::Focus);
}

void CoreAppInGameManager::Disconnected() {
    Log::Info("CORE ConnectionToCore intrerrupted!");
    if (_reloading) return;
    Log::Info("CORE The application will try to restore the connection to core app");
    CoreAppUtils::TryToConnectToCoreApp(coreAppIdentifier->DefaultValue());
    Reload();
}

void CoreAppInGameManager::Focus(bool& stopNextCallbacks) {
    Log::Info("CORE CoreAppInGameManager focusing");
    const std::string& hub = coreAppIdentifier->DefaultValue();
    if (CoreAppUtils::IsCoreApp(hub)) return;
    if (auto popups = CoreAppPopUpHandler::instance) popups->CloseAllPopUps();
    Log::Info("CORE The application checks the status of the connection...");

    if (CoreAppUtils::InterfaceIsCoreApp(hub)) {
        Log::Info("CORE The application is connected to core app");
        if (TovrinUtils::IsApplicationInstalled(hub) || _reloading) return;
        Log::Info("CORE CoreAppInGameManager -> Home IS NOT installed");
        CoreAppUtils::DefaultSetup();
        CoreAppUtils::applicationLoaded = true;
    } else {
        Log::Info("CORE The Application is standalone at this point");
        if (!TovrinUtils::IsApplicationInstalled(hub) || _reloading) return;
        Log::Info("CORE CoreAppInGameManager -> Home IS installed");
        CoreAppUtils::TryToConnectToCoreApp(hub);
    }
    Log::Info("CORE The Scene will reload");
    Reload();
    stopNextCallbacks = true;
}

// This scene was loaded from the other files: in the frames that it has left, it must not be saved over the new ones.
void CoreAppInGameManager::Reload() {
    _reloading = true;
    if (auto game = ZDGameManager::Instance()) game->enableSharing = false;
    SaveFolderNameBehaviour::SaveFolderName.clear();  // nor its records, whose count of resets would wipe other games
    if (auto records = ZDSaveManager::Instance()) {
        records->versioning = {};
        records->commonData = {};
    }
    LoadAgain(this);
}

void CoreAppInGameManager::Describe(TypeBuilder<CoreAppInGameManager>& type) {
    type.Name("Game", "CoreApp.CoreAppInGameManager");
    type.Base<Component>();
    type.GoesFirst();
    type.NeverSaved();
    type.Field("coreAppIdentifier", &CoreAppInGameManager::coreAppIdentifier);
}
template struct Registered<CoreAppInGameManager>;
