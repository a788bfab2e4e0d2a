#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class InterstitialBlueprintHolder;

/// Shows an interstitial. A loading screen comes a second before it, so that no finger lands on the ad by accident.
class InterstitialAdsBehaviour : public Component {
public:
    Event<> OnInterstitialClosed;  // only after one that was really shown

    bool CanShow() const;
    bool ShowFakeInterstitial();  // false: there is no ad, and nothing happens
    void ShowInterstitialAd();
    void HideFakeInterstitial();

protected:
    void OnPause(bool paused) override;
    void OnFocus(bool focused) override;

private:
    Ref<InterstitialBlueprintHolder> _interstitialBlueprintHolder;
    Ref<SceneObject> _fakeLoadingScreen;
    bool _isWatching = false;

    void CoverRoom();  // once all fingers are lifted
    Task<> Watch();

    static void Describe(TypeBuilder<InterstitialAdsBehaviour>& type);
    friend TypeAccess;
};
