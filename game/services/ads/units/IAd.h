#pragma once
#include <atomic>
#include <memory>
#include <string>
#include "engine/core/Event.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"
#include "game/services/ads/units/AdStates.h"

/// One ad unit of one network. It is made with `std::make_shared` and lives as long as the app.
class IAd : public std::enable_shared_from_this<IAd> {
public:
    Event<bool> EnabledStateChanged;
    /// Comes later, on the main thread, with the state of that moment: two quick changes tell the latest twice. A
    /// network that loads again what was loaded tells it again, because its banner may have gone meanwhile.
    Event<AdLoadState> LoadStateChanged;
    std::string NetworkName;  // written by the ad system

    virtual ~IAd() = default;

    virtual std::string ClassName() const = 0;  // for the log and for testers
    bool Enabled() const { return _enabled; }   // whether it may be loaded and shown
    void SetEnabled(bool value);
    AdLoadState LoadState() const { return _loadState; }

    /// Ends with the resulting state. Fails when a request is already running; a cancelled token cancels it.
    virtual Task<AdLoadState> RequestAsync(CancelToken token) = 0;
    virtual bool CanBeDisplayed() const { return Enabled() && LoadState() == AdLoadState::Loaded; }

protected:
    void SetLoadState(AdLoadState value);  // from any thread

private:
    bool _enabled = true;
    std::atomic<AdLoadState> _loadState = AdLoadState::None;
};
