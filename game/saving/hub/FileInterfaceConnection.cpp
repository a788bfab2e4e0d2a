#include "game/saving/hub/FileInterfaceConnection.h"
#include <thread>
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/device/Device.h"
#include "engine/device/services/Services.h"
#include "engine/scene/tasks/Cancelled.h"
#include "engine/scene/tasks/MainThread.h"
#include "game/saving/hub/AndroidCoreAppFileInterface.h"

FileInterfaceConnection::Pointer FileInterfaceConnection::Bind(const std::string& packageName) {
    auto connection = std::make_shared<FileInterfaceConnection>(packageName);
    connection->isBound = Services::FileServiceHost().Bind(packageName, *connection);
    return connection->isBound ? connection : nullptr;
}

FileInterfaceConnection::Pointer FileInterfaceConnection::TryCreate(const std::string& packageName, int milliseconds) {
    Stopwatch watch;
    Pointer connection = Bind(packageName);
    if (!connection) return nullptr;
    while (connection->connectionState == ConnectionState::None) {
        if (watch.Milliseconds() > milliseconds) {
            Log::Error("Waited for connection for " + std::to_string(milliseconds) + " ms but did not connect!");
            return nullptr;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    return connection->IsConnected() ? connection : nullptr;
}

Task<FileInterfaceConnection::Pointer> FileInterfaceConnection::TryCreateAsync(std::string packageName,
                                                                               CancelToken token) {
    Pointer connection = Bind(packageName);
    if (!connection) co_return connection;
    while (connection->connectionState == ConnectionState::None) co_await NextFrame();
    if (token.IsCancelled()) throw Cancelled();
    if (!connection->IsConnected()) connection = nullptr;
    co_return connection;
}

std::vector<std::string> FileInterfaceConnection::GetOthersNames() { return Services::FileServiceHost().GetOthers(); }

std::vector<FileInterfaceConnection::Pointer> FileInterfaceConnection::GetOthers() {
    std::vector<Pointer> connections;
    for (const std::string& name : GetOthersNames()) {
        if (name == Device::Current().app) continue;
        if (Pointer connection = TryCreate(name)) connections.push_back(connection);
        else Log::Error("Failed to connect to:" + name);
    }
    return connections;
}

std::shared_ptr<AndroidCoreAppFileInterface> FileInterfaceConnection::FileInterface() const {
    std::lock_guard lock(guard);
    return fileInterface;
}

void FileInterfaceConnection::ReplaceInterface(std::shared_ptr<AndroidCoreAppFileInterface> files) {
    std::lock_guard lock(guard);
    if (fileInterface) fileInterface->Dispose();
    fileInterface = std::move(files);
}

// Unbinds first, so that no late answer brings a new interface.
void FileInterfaceConnection::Dispose() {
    if (std::exchange(isBound, false)) Services::FileServiceHost().Unbind(*this);
    ReplaceInterface(nullptr);
}

void FileInterfaceConnection::Connected(std::shared_ptr<IFileService> service) {
    auto files = std::make_shared<AndroidCoreAppFileInterface>(PackageName, std::move(service));
    ReplaceInterface(files);
    if (OnConnectedThreaded) OnConnectedThreaded(*files);
    connectionState = ConnectionState::Connected;
    MainThread::Post([weak = weak_from_this()] {
        if (Pointer self = weak.lock()) self->OnConnected.Raise(self->FileInterface().get());
    });
}

void FileInterfaceConnection::Lose(Event<> FileInterfaceConnection::*event) {
    connectionState = ConnectionState::NotConnected;
    ReplaceInterface(nullptr);
    MainThread::Post([weak = weak_from_this(), event] {
        if (Pointer self = weak.lock()) ((*self).*event).Raise();
    });
}
