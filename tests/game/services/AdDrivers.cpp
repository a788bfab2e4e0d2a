#include "engine/scene/Assets.h"
#include "game/services/ads/installers/DirectAdSystemInstaller.h"
#include "game/services/ads/installers/GatedAdSystemInstaller.h"
#include "game/services/ads/installers/MediationAdSystemInstaller.h"
#include "game/services/ads/networks/AdStandInScript.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/units/IRewardedAd.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

class AdDrivers : public Playroom {
protected:
    AdSystem system;
    Ref<AdStandInScript> mediation = Assets::Load<AdStandInScript>("MediationStandIn"),
                         direct = Assets::Load<AdStandInScript>("DirectStandIn"),
                         gated = Assets::Load<AdStandInScript>("GatedStandIn");

    ~AdDrivers() override {
        for (const auto& script : {mediation, direct, gated})
            if (script) script->rewarded = "fills", script->starts = true;
    }
    void Install(float seconds) {
        system.InitializeAsync({{std::make_shared<MediationAdSystemInstaller>(), "mediation"},
                                {std::make_shared<DirectAdSystemInstaller>(), "direct"},
                                {std::make_shared<GatedAdSystemInstaller>(), "gated"}},
                               {});
        Step(Clock::Frames(seconds));
    }
};

TEST_F(AdDrivers, SilentNetworksBlockNoOther) {
    Complaints complaints;
    mediation->rewarded = "silent";
    direct->starts = false;
    Install(12);
    auto ad = system.TryGetLoaded<IRewardedAd>();
    ASSERT_TRUE(ad);
    EXPECT_EQ(ad->NetworkName, "gated");
}

TEST_F(AdDrivers, EveryShowEndsAndOnlyAWholeFilmEarns) {
    Complaints complaints;
    Install(1);
    ASSERT_EQ(system.Get<IRewardedAd>().size(), 3u);
    for (std::string behaviour : {"fills", "neverEnds", "failsToShow"})
        for (const auto& ad : system.Get<IRewardedAd>()) {
            SCOPED_TRACE(ad->NetworkName + " " + behaviour);
            for (const auto& script : {mediation, direct, gated}) script->rewarded = behaviour;
            Step(60);
            ASSERT_TRUE(ad->CanBeDisplayed());
            Task<bool> show = ad->ShowAsync();
            Step(Clock::Frames(behaviour == "neverEnds" ? 95 : 6));
            ASSERT_TRUE(show.IsDone());
            EXPECT_EQ(show.Result(), behaviour == "fills");
        }
}
