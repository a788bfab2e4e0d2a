#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class InterstitialAdsBehaviour;
class ZDRoomNavigator;

/// Counts the taps on room arrows, and asks for an interstitial every few. Without an ad, each further tap asks again.
class ShowInterstitialBehaviour : public Component {
public:
    static constexpr float SecondsBetweenCountedTaps = 1.1f;

    int interstitialRoomCounter = 5;  // the period; 0: never
    /// Arrows in and into rooms whose names contain one of these do not count. In upper case.
    std::vector<std::string> specialRoomNames{"GPS", "MAINMENU"};

    bool IsSpecialRoom(std::string roomName) const;
    void Item_OnPointerDown(Object* sender, Vec2 position);

protected:
    void Start() override;

private:
    Ref<InterstitialAdsBehaviour> _interstitialAdsBehaviour;
    int _currentRoomCounter = 0;
    std::vector<Ref<ZDRoomNavigator>> _roomNavigators;
    double clickDelta = 0;  // the time of the last counted tap

    void GetAllRoomNavigators();

    static void Describe(TypeBuilder<ShowInterstitialBehaviour>& type);
    friend TypeAccess;
};
