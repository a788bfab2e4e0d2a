#pragma once
#include <memory>
#include "engine/scene/tasks/Task.h"
#include "game/testpanel/AutoTestBase.h"

class IAd;

/// One row of the ads page.
class AutoTestAdsButton : public Component {
public:
    Ref<Label> name, buttonText;
    Ref<Button> button;
    std::shared_ptr<IAd> ad;

private:
    static void Describe(TypeBuilder<AutoTestAdsButton>& type);
    friend TypeAccess;
};

/// The page on which a tester watches any loaded full-screen ad, whatever its priority.
class AutoTestAdsPanel : public AutoTestBase {
public:
    static constexpr const char* InstantADText = "Instant Rewards";
    static constexpr const char* InstantADActiveStatus = "ON";
    static constexpr const char* InstantADDeactiveStatus = "OFF";
    static constexpr const char* AdsButtonText = "Watch ad";

    void Verification() override {}

    void CreateInstantAD();
    void CreateAllButtons();
    void CreateButton(const std::shared_ptr<IAd>& ad);
    // A further row for the unit that the game would show now, if there is one.
    void CreateInterstitialButton();
    void CreateRewardedButton();
    void CreateAdsButtons();

    void RefreshState();
    Task<> AutoTestShowAd(std::shared_ptr<IAd> ad);

protected:
    void Start() override;

private:
    bool _instantAds = false;
    Ref<Transform> _spawnLocation;
    Ref<SceneObject> _adsBlueprints;
    bool isWatching = false;
    std::vector<Ref<SceneObject>> trackInstances;
    Ref<AutoTestAdsButton> instantRow;

    void FlipInstantAds();
    void WatchRow(int index);

    static void Describe(TypeBuilder<AutoTestAdsPanel>& type);
    friend TypeAccess;
};
