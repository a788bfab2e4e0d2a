#pragma once
#include <functional>
#include <optional>
#include <string>

enum class AdKind { Rewarded, Interstitial, Banner };

enum class AdOutcome {
    Loaded,
    Empty,  // nothing to offer
    FailedToLoad,
    AlreadyLoaded,
    Shown,
    FailedToShow,
    Clicked,
    Ended,  // a film was watched to its end, which earns the reward
    Closed,
    VideoStarted,
    Impression  // concerns every listener, whatever its kind
};
const char* NameOf(AdOutcome outcome);

/// One thing that a network has to tell.
struct AdAnswer {
    struct Impression {
        std::string network, adUnit, instanceName;
        std::optional<double> revenue;
    };

    AdKind kind;
    AdOutcome outcome;
    int placement = 0;  // of the load; 0 in networks that have none
    std::string text;   // the network's own words
    int code = 0;       // of a failure
    std::optional<Impression> impression;
};

/// An ad network's SDK, as far as the drivers need it. It is called on the main thread, and may answer on any.
struct IAdNetwork {
    using Listener = std::function<void(const AdAnswer&)>;

    virtual ~IAdNetwork() = default;
    virtual void Configure(const std::string& setting, const std::string& value) = 0;
    void Switch(const std::string& setting, bool isOn) { Configure(setting, isOn ? "true" : "false"); }
    virtual void Start() = 0;
    virtual bool IsStarted() const = 0;
    virtual void SetPaused(bool paused) = 0;

    virtual void Listen(Listener listener) = 0;  // to all its answers, for good
    virtual void Load(AdKind kind, int placement) = 0;
    virtual bool IsReady(AdKind kind) const = 0;
    virtual void Show(AdKind kind) = 0;
    virtual void Hide(AdKind kind) = 0;
};
