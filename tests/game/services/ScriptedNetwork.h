#pragma once
#include <vector>
#include "game/services/ads/networks/IAdNetwork.h"

/// An SDK that notes every call, and answers only what the test tells it to.
struct ScriptedNetwork : IAdNetwork {
    std::string calls;
    std::vector<Listener> listeners;

    void Configure(const std::string& setting, const std::string& value) override {
        calls += setting + "=" + value + " ";
    }
    void Start() override { calls += "start "; }
    bool IsStarted() const override { return true; }
    void SetPaused(bool paused) override { calls += paused ? "pause " : "resume "; }
    void Listen(Listener listener) override { listeners.push_back(listener); }
    void Load(AdKind, int placement) override { calls += "load" + std::to_string(placement) + " "; }
    bool IsReady(AdKind) const override { return false; }
    void Show(AdKind) override { calls += "show "; }
    void Hide(AdKind) override { calls += "hide "; }

    void Tell(const AdAnswer& answer) const {
        for (const Listener& listener : listeners) listener(answer);
    }
};
