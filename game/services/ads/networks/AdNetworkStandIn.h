#pragma once
#include <map>
#include <memory>
#include <set>
#include "engine/core/Ref.h"
#include "engine/scene/Task.h"
#include "game/core/Engine.h"
#include "game/services/ads/networks/IAdNetwork.h"

class AdScreen;
class AdStandInScript;

/// A network that lives in this program and follows a script. Nothing leaves the machine.
class AdNetworkStandIn : public IAdNetwork, public std::enable_shared_from_this<AdNetworkStandIn> {
public:
    std::map<std::string, std::string> settings;  // never logged: keys and tokens are among them

    static std::shared_ptr<IAdNetwork> Open(const std::string& scriptName);

    void Configure(const std::string& setting, const std::string& value) override { settings[setting] = value; }
    void Start() override;
    bool IsStarted() const override { return isStarted; }
    void Listen(AdKind kind, std::function<void(AdOutcome)> listener) override {
        listeners[kind] = std::move(listener);
    }
    void Load(AdKind kind) override { Answer(shared_from_this(), kind); }
    bool IsReady(AdKind kind) const override { return ready.contains(kind); }
    void Show(AdKind kind) override;
    void Hide(AdKind kind) override;

private:
    using Self = std::shared_ptr<AdNetworkStandIn>;  // keeps it alive for as long as a task runs

    Ref<AdStandInScript> script;
    bool isStarted = false;
    std::set<AdKind> ready;
    std::map<AdKind, std::function<void(AdOutcome)>> listeners;
    std::map<AdKind, Ref<AdScreen>> screens;

    const std::string& Behaviour(AdKind kind) const;
    bool LoadsByItself(AdKind kind) const;
    void Tell(AdKind kind, AdOutcome outcome);
    static Task<> Answer(Self self, AdKind kind);
    static Task<> RunFilm(Self self, AdKind kind);
};
