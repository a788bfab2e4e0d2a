#pragma once
#include "engine/scene/tasks/TaskSource.h"
#include "game/services/ads/system/IInitializeAdSystem.h"
#include "game/services/ads/units/IRewardedAd.h"

/// A rewarded ad that loads at once with the given answer, and is on screen until the test ends its `show`.
struct FakeAd : IRewardedAd {
    AdLoadState answer = AdLoadState::Loaded;
    bool throws = false;
    int requests = 0, shows = 0;
    TaskSource<bool> show;

    using IAd::SetLoadState;

    std::string ClassName() const override { return "FakeAd"; }
    Task<AdLoadState> RequestAsync(CancelToken) override {
        ++requests;
        if (throws) throw std::runtime_error("no answer");
        SetLoadState(answer);
        co_return answer;
    }
    Task<bool> ShowAsync() override {
        ++shows;
        show = {};
        return show.GetTask();
    }
};

/// A network with one unit, or one that fails to start.
struct FakeNetwork : IInitializeAdSystem {
    std::shared_ptr<IAd> unit;

    explicit FakeNetwork(std::shared_ptr<IAd> unit = nullptr) : unit(std::move(unit)) {}
    Task<AdList> InitializeAsync(CancelToken) override {
        co_await NextFrame();
        if (!unit) throw std::runtime_error("no network");
        co_return AdList(1, unit);
    }
};
