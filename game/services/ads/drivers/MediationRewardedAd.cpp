#include "game/services/ads/drivers/MediationRewardedAd.h"

MediationRewardedAd::MediationRewardedAd(std::shared_ptr<IAdNetwork> sdk)
    : FullScreenAdDriver(std::move(sdk), AdKind::Rewarded, "MediationRewardedAd") {
    if (network->IsReady(kind)) SetLoadState(AdLoadState::Loaded);
}

Task<AdLoadState> MediationRewardedAd::RequestAsync(CancelToken) { co_return LoadState(); }

Task<bool> MediationRewardedAd::ShowAsync() {
    if (isAwaitingReward) throw std::logic_error("Already showing a Rewarded!");
    const bool canShow = CanBeDisplayed();
    if (!IsShowing()) _success = false;  // a reward that came too late for the last film is not for this one
    Task<bool> playing = Play("Rewarded ad not yet ready!");
    co_await playing;
    if (!canShow) co_return false;

    auto alive = shared_from_this();
    isAwaitingReward = true;
    const int longestWait = Clock::Frames(AdSystemUtils::WaitRewardMilliseconds / 1000.f);
    for (int left = longestWait; !_success && left > 0; --left) co_await NextFrame();
    isAwaitingReward = false;
    co_return std::exchange(_success, false);
}

void MediationRewardedAd::Answered(const AdAnswer& answer) {
    switch (answer.outcome) {
    case AdOutcome::Loaded: SetLoadState(AdLoadState::Loaded); break;
    case AdOutcome::Empty:
    case AdOutcome::FailedToLoad: SetLoadState(AdLoadState::FailedToLoad); break;
    case AdOutcome::Shown:
        AdvanceShow(AdShowState::Showing);
        Log::Info("[MediationRewardedAd] AdOpened...");
        break;
    case AdOutcome::FailedToShow:
        SetLoadState(AdLoadState::FailedToLoad);
        AdvanceShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Ended: _success = true; break;
    case AdOutcome::Closed:
        Log::Info("[MediationRewardedAd] AdClosed...");
        AdvanceShow(AdShowState::Closed);
        break;
    case AdOutcome::Impression: ReportImpression(answer); break;
    default: break;
    }
}
