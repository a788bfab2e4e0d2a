#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "game/services/ads/system/AdNetworks.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/system/AdSystemInitializerAttribute.h"
#include "game/services/ads/system/AppPlayingTokenSource.h"
#include "game/services/ads/system/DestroyNotifyComponent.h"
#include "game/services/ads/system/LoadAdSystem.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"
#include "tests/game/services/FakeAd.h"

class AdRegistry : public Playroom {
protected:
    using State = AdSystem::InitializeState;
    AdSystem system;
    std::shared_ptr<FakeAd> first = std::make_shared<FakeAd>(), second = std::make_shared<FakeAd>();

    Task<bool> InstallThree(CancelToken token = {}) {
        return system.InitializeAsync({{std::make_shared<FakeNetwork>(first), "mediation"},
                                       {std::make_shared<FakeNetwork>(), "direct"},
                                       {std::make_shared<FakeNetwork>(second), "gated"}},
                                      token);
    }
};

TEST_F(AdRegistry, ANetworkThatFailsCostsOnlyItselfAndThePreferredReadyUnitIsChosen) {
    Complaints complaints;
    Task<bool> installing = InstallThree();
    Step(10);
    EXPECT_TRUE(installing.Result());
    EXPECT_EQ(system.InitState, State::Initialized);
    EXPECT_NE(complaints.Take().find("no network"), std::string::npos);

    system.SetPriority(first, 1);
    EXPECT_EQ(system.TryGetLoaded<IRewardedAd>(), second) << "no priority counts as 0";
    system.SetActive(second, false);
    EXPECT_EQ(system.TryGetLoaded<IRewardedAd>(), first);

    AdNetworks{{{5, "gated", true}}}.ApplyTo(system);
    EXPECT_EQ(system.GetPriority(second), 5);
    EXPECT_EQ(system.TryGetLoaded<IRewardedAd>(), nullptr) << "one was switched off, and none on";
}

TEST_F(AdRegistry, CancellingEndsTheInstallation) {
    CancelSource source;
    Task<bool> installing = InstallThree(source.Token());
    source.Cancel();
    Step(10);
    EXPECT_FALSE(installing.Result());
    EXPECT_EQ(system.InitState, State::Canceled);
    EXPECT_TRUE(system.Get<IAd>().empty());
}

TEST_F(AdRegistry, WrongAndUnwillingInstallersAreSkipped) {
    struct Unwilling : FakeNetwork, IValidateAdSystem {
        bool ShouldUse() override { return false; }
    };
    using Record = AdSystemInitializerAttribute;
    auto declared = std::exchange(Record::Declared(), {Record::Of<IInitializeAdSystem>("a"),
                                                       Record::Of<AdNetworks>("b"), Record::Of<Unwilling>("c")});
    Complaints complaints;
    AdSystem::InstallAsync();
    Record::Declared() = declared;
    EXPECT_EQ(AdSystem::Instance().InitState, State::NoSdks);
    EXPECT_EQ(complaints.Take(),
              "Type IInitializeAdSystem passed to AdSystemInitializerAttribute should not be abstract!\n"
              "Type AdNetworks passed to AdSystemInitializerAttribute does not inherit IInitializeAdSystem\n"
              "No valid ad systems!\n");
}

TEST_F(AdRegistry, TheLoaderWaitsAMinuteAfterAFailureTwoAfterAnErrorAndNotAtAllAfterAShow) {
    Complaints expected;
    auto requestsAfter = [&](int seconds) { return Step(seconds * 60), first->requests; };
    Device::Current().network = "none";
    LoadAdSystem::Initialize(first);
    Step(2);
    Device::Current().network = "local";
    first->answer = AdLoadState::FailedToLoad;
    EXPECT_EQ(requestsAfter(59), 0);
    EXPECT_EQ(requestsAfter(2), 1);
    first->throws = true;
    EXPECT_EQ(requestsAfter(58), 1);
    EXPECT_EQ(requestsAfter(2), 2);
    first->throws = false, first->answer = AdLoadState::Loaded;
    EXPECT_EQ(requestsAfter(118), 2);
    EXPECT_EQ(requestsAfter(2), 3);
    first->SetLoadState(AdLoadState::None);
    EXPECT_EQ(requestsAfter(1), 4);
}

TEST_F(AdRegistry, TheEndOfTheAppCancelsItsToken) {
    auto source = AppPlayingTokenSource::Create();
    CancelToken token = source->Token();
    EXPECT_FALSE(token.IsCancelled());
    DestroyNow(&Scenes::First<DestroyNotifyComponent>(Where::Loaded)->Owner());
    EXPECT_TRUE(token.IsCancelled());
    source->Dispose();
    EXPECT_THROW(source->Token(), std::logic_error);
}
