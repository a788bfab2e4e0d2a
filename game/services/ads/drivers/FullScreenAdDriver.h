#pragma once
#include <utility>
#include "engine/scene/SceneObject.h"
#include "game/services/ads/drivers/AdDriver.h"
#include "game/services/ads/drivers/AdShowWatch.h"

/// A driver whose ads cover the game until they end. The end of a show is marked by the network's answer and not
/// read from the load state, because the next ad may be ready within the same frame.
template <class Unit> class FullScreenAdDriver : public AdDriver<Unit> {
protected:
    AdShowState _showState = AdShowState::Waiting;

    using AdDriver<Unit>::AdDriver;

    bool IsShowing() const { return _showState == AdShowState::Opening || _showState == AdShowState::Showing; }
    /// What is reported after the end of a show changes nothing.
    void AdvanceShow(AdShowState state) {
        if (IsShowing()) _showState = state;
    }

    /// Shows the ad and waits for its end. True when it ended as `Shown`.
    Task<bool> Play(std::string notReady) {
        if (_showState != AdShowState::Waiting)
            throw std::logic_error(this->kind == AdKind::Rewarded ? "Already showing a Rewarded!"
                                                                  : "Already showing a interstitial!");
        if (!this->CanBeDisplayed()) {
            Log::Warning(notReady);
            co_return false;
        }
        auto alive = this->shared_from_this();
        const Ref<AdShowWatch> watch = &AdShowWatch::Begin();
        _showState = AdShowState::Opening;
        Log::Try([this] { this->network->Show(this->kind); });
        while (IsShowing() && watch && !watch->IsOverdue()) co_await NextFrame();
        if (watch) Destroy(&watch->Owner());
        if (IsShowing()) {
            Log::Warning(this->typeName + " never reported the end of its ad");
            this->network->Hide(this->kind);
            if (!this->network->IsReady(this->kind)) this->SetLoadState(AdLoadState::FailedToLoad);
        }
        co_return std::exchange(_showState, AdShowState::Waiting) == AdShowState::Shown;
    }
};
