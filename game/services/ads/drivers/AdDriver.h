#pragma once
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/services/ads/drivers/AdInbox.h"
#include "game/services/ads/units/IAd.h"

/// What all drivers share: they turn the answers of one network about one kind of ad into a load state. On whichever
/// thread the network answers, a driver hears it on the main one.
template <class Unit> class AdDriver : public Unit {
public:
    std::string ClassName() const override { return typeName; }

protected:
    const std::shared_ptr<IAdNetwork> network;
    const AdKind kind;
    const std::string typeName;
    const int placement;

    AdDriver(std::shared_ptr<IAdNetwork> sdk, AdKind adKind, std::string name, int placementId = 0)
        : network(std::move(sdk)), kind(adKind), typeName(std::move(name)), placement(placementId),
          inbox(*network, [this](const AdAnswer& answer) {
              const bool isOwn = answer.kind == kind && answer.placement == placement;
              if (isOwn || answer.outcome == AdOutcome::Impression) Answered(answer);
          }) {}

    virtual void Answered(const AdAnswer& answer) = 0;

    void Load() { network->Load(kind, placement); }
    void Note(const std::string& text) const { Log::Info(typeName + " " + text); }
    void Become(AdLoadState state, const std::string& note) {
        Note(note);
        this->SetLoadState(state);
    }

    /// The answers to a load as the gated network gives them for every kind of ad; anything else is an error.
    void TakeGatedAnswer(AdOutcome outcome) {
        switch (outcome) {
        case AdOutcome::Loaded: return Become(AdLoadState::Loaded, "AdReady");
        case AdOutcome::Empty: return Become(AdLoadState::None, "AdEmpty");
        case AdOutcome::FailedToLoad: return Become(AdLoadState::FailedToLoad, "AdFailedToLoad");
        case AdOutcome::AlreadyLoaded: return this->SetLoadState(AdLoadState::Loaded);
        case AdOutcome::Clicked: return;
        default: Log::Error(std::string("Value unhandled ") + NameOf(outcome));
        }
    }

    /// Asks the network for an ad, unless it `isReady` with one, and waits for the answer. With a `report`, the
    /// resulting state is logged behind that text.
    Task<AdLoadState> Request(CancelToken token, std::string alreadyLoading, bool isReady = false,
                              std::string report = "") {
        if (this->LoadState() == AdLoadState::Loading) throw std::logic_error(alreadyLoading);
        this->SetLoadState(isReady ? AdLoadState::Loaded : AdLoadState::Loading);
        if (isReady) co_return AdLoadState::Loaded;
        auto alive = this->shared_from_this();
        Load();
        while (this->LoadState() == AdLoadState::Loading) {
            if (token.IsCancelled()) {
                this->SetLoadState(AdLoadState::LoadCanceled);
                throw Cancelled();
            }
            co_await NextFrame();
        }
        if (!report.empty()) Log::Info(report + NameOf(this->LoadState()));
        co_return this->LoadState();
    }

private:
    AdInbox inbox;
};
