#pragma once
#include "game/services/ads/drivers/AdDriver.h"

/// A driver whose ads cover the game until they end.
template <class Unit> class FullScreenAdDriver : public AdDriver<Unit> {
public:
    /// The game does not save during an ad, so one whose network never reports its end is taken away.
    static constexpr float LongestShowSeconds = 90;

protected:
    std::atomic<AdShowState> _showState = AdShowState::Waiting;

    using AdDriver<Unit>::AdDriver;

    bool IsShowing() const { return _showState == AdShowState::Opening || _showState == AdShowState::Showing; }
    /// Only the first report of a show's end counts.
    void EndShow(AdShowState how) {
        if (IsShowing()) _showState = how;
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
        _showState = AdShowState::Opening;
        this->network->Show(this->kind);
        for (int left = Clock::Frames(LongestShowSeconds); IsShowing() && left > 0; --left) co_await NextFrame();
        if (IsShowing()) {
            Log::Warning(this->typeName + " never reported the end of its ad");
            this->network->Hide(this->kind);
            this->SetLoadState(AdLoadState::FailedToLoad);
        }
        co_return _showState.exchange(AdShowState::Waiting) == AdShowState::Shown;
    }
};
