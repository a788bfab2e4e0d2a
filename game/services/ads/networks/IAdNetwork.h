#pragma once
#include <functional>
#include <string>

enum class AdKind { Rewarded, Interstitial, Banner };
enum class AdOutcome {
    Loaded,
    Empty,  // nothing to offer
    FailedToLoad,
    Shown,
    FailedToShow,
    Ended,  // a film was watched to its end, which earns the reward
    Closed
};

/// An ad network's SDK, as far as the drivers need it.
struct IAdNetwork {
    virtual ~IAdNetwork() = default;
    virtual void Configure(const std::string& setting, const std::string& value) = 0;
    virtual void Start() = 0;
    virtual bool IsStarted() const = 0;
    /// Each kind has one listener; an empty function removes it.
    virtual void Listen(AdKind kind, std::function<void(AdOutcome)> listener) = 0;
    virtual void Load(AdKind kind) = 0;
    virtual bool IsReady(AdKind kind) const = 0;
    virtual void Show(AdKind kind) = 0;
    virtual void Hide(AdKind kind) = 0;
};
