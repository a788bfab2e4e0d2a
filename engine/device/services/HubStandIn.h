#pragma once
#include <functional>
#include <mutex>
#include "engine/device/services/IFileServiceHost.h"
#include "engine/scene/tasks/Task.h"

namespace engine {

/// Plays the hub app: its folder is one on this machine, and it behaves as the device file says.
class HubStandIn : public IFileServiceHost {
public:
    bool Bind(const std::string& package, IFileServiceCallbacks& callbacks) override;
    void Unbind(IFileServiceCallbacks& callbacks) override;
    std::vector<std::string> Others() override;

private:
    /// Reports on another thread, unless the game has unbound meanwhile.
    void Tell(IFileServiceCallbacks* callbacks, std::function<void()> report);
    Task<> DieSoon(IFileServiceCallbacks* callbacks);

    std::recursive_mutex lock;
    std::vector<IFileServiceCallbacks*> bound;
};

}
