#pragma once
#include <functional>
#include <mutex>
#include "engine/device/services/IFileServiceHost.h"
#include "engine/scene/tasks/Task.h"

namespace engine {

/// Plays the hub app: its folder is one on this machine, and it behaves as the device file says.
class HubStandIn : public IFileServiceHost {
public:
    bool Bind(const std::string& package, IConnectionCallbacks& callbacks) override;
    void Unbind(IConnectionCallbacks& callbacks) override;
    std::vector<std::string> GetOthers() override;

private:
    /// Reports on another thread, unless the game has unbound meanwhile.
    void Tell(IConnectionCallbacks* callbacks, std::function<void()> report);
    Task<> DieSoon(IConnectionCallbacks* callbacks);

    std::recursive_mutex lock;
    std::vector<IConnectionCallbacks*> bound;
};

}
