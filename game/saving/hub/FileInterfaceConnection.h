#pragma once
#include <atomic>
#include <functional>
#include <mutex>
#include "engine/core/Event.h"
#include "engine/device/services/IFileServiceHost.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class AndroidCoreAppFileInterface;

/// The binding to another app's file service. The phone reports on a thread of its own; the events are raised on the
/// main thread.
class FileInterfaceConnection : public IConnectionCallbacks,
                                public std::enable_shared_from_this<FileInterfaceConnection> {
public:
    using Pointer = std::shared_ptr<FileInterfaceConnection>;
    enum class ConnectionState : int32_t { None, Connected, NotConnected };

    const std::string PackageName;
    std::atomic<ConnectionState> connectionState = ConnectionState::None;  // written after the interface
    Event<AndroidCoreAppFileInterface*> OnConnected;
    Event<> OnDisconnected, OnDied, OnNullBinding;
    /// Runs on the phone's thread, so it is no `Event`. Set it before binding.
    std::function<void(AndroidCoreAppFileInterface&)> OnConnectedThreaded;

    explicit FileInterfaceConnection(std::string packageName) : PackageName(std::move(packageName)) {}
    ~FileInterfaceConnection() override { Dispose(); }

    /// Blocks until the app answers or the time is up. None unless it connected.
    static Pointer TryCreate(const std::string& packageName, int milliseconds = 20000);
    /// Waits without limit; a cancellation is looked at once the app has answered.
    static Task<Pointer> TryCreateAsync(std::string packageName, CancelToken token);
    static std::vector<std::string> GetOthersNames();  // the apps that offer the service, perhaps this one too
    static std::vector<Pointer> GetOthers();           // connections to all apps that offer it, but not to this app

    bool IsConnected() const { return connectionState == ConnectionState::Connected; }
    std::shared_ptr<AndroidCoreAppFileInterface> FileInterface() const;  // none unless connected
    void Dispose();

    void Connected(std::shared_ptr<IFileService> service) override;
    void NullBinding() override { Lose(&FileInterfaceConnection::OnNullBinding); }
    void Disconnected() override { Lose(&FileInterfaceConnection::OnDisconnected); }
    void Died() override { Lose(&FileInterfaceConnection::OnDied); }

private:
    mutable std::mutex guard;  // of the interface
    std::shared_ptr<AndroidCoreAppFileInterface> fileInterface;
    bool isBound = false;

    static Pointer Bind(const std::string& packageName);
    void ReplaceInterface(std::shared_ptr<AndroidCoreAppFileInterface> files);
    void Lose(Event<> FileInterfaceConnection::*event);
};
