#pragma once
#include <map>
#include <memory>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/device/Device.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"
#include "game/services/ads/networks/IAdNetwork.h"

class AdScreen;

/// A network that lives in this program and behaves as its part of the device file says. Nothing leaves the machine.
class AdNetworkStandIn : public IAdNetwork, public std::enable_shared_from_this<AdNetworkStandIn> {
public:
    AdNetworkStandIn(std::string name, DeviceAdNetwork DeviceAds::*part) : name(std::move(name)), part(part) {}

    void Configure(const std::string& setting, const std::string& value) override { settings[setting] = value; }
    void Start() override;
    bool IsStarted() const override { return isStarted; }
    void SetPaused(bool) override {}  // its time is the game's, which stands still in a pause

    void Listen(Listener listener) override { listeners.push_back(std::move(listener)); }
    void Load(AdKind kind, int placement) override;
    bool IsReady(AdKind kind) const override { return slots.contains(kind) && slots.at(kind).isReady; }
    void Show(AdKind kind) override;
    void Hide(AdKind kind) override;

private:
    using Self = std::shared_ptr<AdNetworkStandIn>;  // keeps it alive for as long as a task runs

    /// The ad of one kind.
    struct Slot {
        int placement = 0;
        bool isLoading = false, isReady = false;
        Ref<AdScreen> screen;
    };

    const std::string name;
    DeviceAdNetwork DeviceAds::*const part;
    std::map<std::string, std::string> settings;  // never logged: keys and tokens are among them
    bool isStarted = false;
    std::vector<Listener> listeners;
    std::map<AdKind, Slot> slots;

    const DeviceAdNetwork& Script() const { return Device::Current().ads.*part; }
    const std::string& Behaviour(AdKind kind) const;
    bool Mediates() const { return part == &DeviceAds::mediation; }  // loads films unasked, reports impressions
    bool Allows(AdKind kind, const std::string& button) const;

    void Tell(AdKind kind, AdOutcome outcome);
    void Fill(AdKind kind);
    void Open(AdKind kind);
    static Task<> AnswerLoad(Self self, AdKind kind);
    static Task<> RunFilm(Self self, AdKind kind);
    static Task<> ReportEnd(Self self, AdKind kind, bool wasWatched);
};
