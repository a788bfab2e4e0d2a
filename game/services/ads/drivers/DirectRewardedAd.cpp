#include "game/services/ads/drivers/DirectRewardedAd.h"

DirectRewardedAd::DirectRewardedAd(std::shared_ptr<IAdNetwork> sdk)
    : FullScreenAdDriver(std::move(sdk), AdKind::Rewarded, "DirectRewardedAd") {
    network->Switch("rewarded.autoShow", false);
}

Task<AdLoadState> DirectRewardedAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Rewarded already loading!");
}

Task<bool> DirectRewardedAd::ShowAsync() { return Play(typeName + " Rewarded ad not yet ready!"); }

void DirectRewardedAd::Answered(const AdAnswer& answer) {
    switch (answer.outcome) {
    case AdOutcome::Loaded: Become(AdLoadState::Loaded, "AdReady"); break;
    case AdOutcome::Empty: Become(AdLoadState::None, "AdNoOffer"); break;
    case AdOutcome::FailedToShow:
    case AdOutcome::FailedToLoad:
        Become(AdLoadState::FailedToLoad, "AdLoadFail");
        FailedToShow.Raise();
        AdvanceShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Shown:
        Note("AdOpen");
        AdOpened.Raise();
        break;
    case AdOutcome::Ended:
        Become(AdLoadState::None, "AdDone");
        Rewarded.Raise();
        AdvanceShow(AdShowState::Shown);
        break;
    case AdOutcome::Closed:
        Become(AdLoadState::None, "AdClose");
        AdClosed.Raise();
        AdvanceShow(AdShowState::Closed);
        Load();
        break;
    case AdOutcome::VideoStarted: Note("VideoStarted"); break;
    default: break;
    }
}
