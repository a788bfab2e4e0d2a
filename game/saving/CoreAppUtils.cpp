#include "game/saving/CoreAppUtils.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/frame/StartUp.h"
#include "game/saving/hub/AndroidCoreAppFileInterface.h"
#include "game/saving/hub/FileInterfaceConnection.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"

namespace {
void InstallLocalFiles() {
    AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(Files::AppFiles()));
}

// For a game that is started past the boot scene, where the hub is asked.
const bool localFilesAtStart = StartUp::BeforeFirstScene(0, &InstallLocalFiles);
}

bool CoreAppUtils::IsCoreApp(const std::string& identifier) { return Device::Current().app == identifier; }

bool CoreAppUtils::InterfaceIsCoreApp(const std::string& identifier) {
    auto* hub = dynamic_cast<AndroidCoreAppFileInterface*>(AppFileInterface::FileInterface().get());
    return hub && hub->PackageName() == identifier;
}

void CoreAppUtils::DisposeConnection() {
    Log::Info("CORE Trying to dispose any connection...");
    if (!connectionToCore) return Log::Info("CORE No connection found!");
    connectionToCore->Dispose();
    connectionToCore = nullptr;
    Log::Info("CORE Connection Disposed with succes!");
}

void CoreAppUtils::UseLocalFiles(const std::string& reason) {
    InstallLocalFiles();
    if (!reason.empty()) Log::Info(reason);
    Log::Info("CORE Current interface: SimpleFileInterface");
}

void CoreAppUtils::DefaultSetup() {
    DisposeConnection();
    UseLocalFiles("CORE DefaultSetup Fired!");
}

bool CoreAppUtils::TryToConnectToCoreApp(const std::string& identifier) {
    DisposeConnection();
    Log::Info("CORE The Application is trying to establish a connection to Home...");
    auto connection = FileInterfaceConnection::TryCreate(identifier);
    auto files = connection ? connection->FileInterface() : nullptr;  // the hub may be gone again already
    if (!files) {
        UseLocalFiles("CORE Connection failed -> The application will become standalone!");
        return false;
    }
    AppFileInterface::SetFileInterface(files);
    Log::Info("CORE Connection established -> The application is now connected to HOME!");
    Log::Info("CORE Current interface: AndroidCoreAppFileInterface");
    connectionToCore = connection;
    return true;
}
