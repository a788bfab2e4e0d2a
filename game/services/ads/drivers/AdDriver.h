#pragma once
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/scene/Cancelled.h"
#include "game/services/ads/networks/IAdNetwork.h"
#include "game/services/ads/units/IAd.h"

/// What all drivers share: they turn the answers of one network about one kind of ad into a load state.
template <class Unit> class AdDriver : public Unit {
public:
    ~AdDriver() override { network->Listen(kind, {}); }

protected:
    const std::shared_ptr<IAdNetwork> network;
    const AdKind kind;
    const std::string typeName;

    AdDriver(std::shared_ptr<IAdNetwork> sdk, AdKind adKind, std::string name)
        : network(std::move(sdk)), kind(adKind), typeName(std::move(name)) {
        network->Listen(kind, [this](AdOutcome outcome) { Answered(outcome); });
    }

    virtual void Answered(AdOutcome outcome) = 0;

    void Note(const std::string& text) const { Log::Info(typeName + " " + text); }
    void Become(AdLoadState state, const std::string& note) {
        Note(note);
        this->SetLoadState(state);
    }

    /// Asks the network for an ad, unless it `isReady` with one, and waits for the answer.
    Task<AdLoadState> Request(CancelToken token, std::string alreadyLoading, bool isReady = false) {
        if (this->LoadState() == AdLoadState::Loading) throw std::logic_error(alreadyLoading);
        this->SetLoadState(isReady ? AdLoadState::Loaded : AdLoadState::Loading);
        if (!isReady) network->Load(kind);
        auto alive = this->shared_from_this();
        while (this->LoadState() == AdLoadState::Loading) {
            if (token.IsCancelled()) {
                this->SetLoadState(AdLoadState::LoadCanceled);
                throw Cancelled();
            }
            co_await NextFrame();
        }
        co_return this->LoadState();
    }
};
