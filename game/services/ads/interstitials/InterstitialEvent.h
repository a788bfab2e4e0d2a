#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class AnalyticEventPipe;
class InterstitialAdsBehaviour;

/// Reports each interstitial that was shown and closed.
class InterstitialEvent : public Component {
public:
    Ref<AnalyticEventPipe> eventPipe;
    std::string eventName;

protected:
    void Start() override;

private:
    Ref<InterstitialAdsBehaviour> _interstitialAdsBehaviour;

    void OnInterstitalClosed();

    static void Describe(TypeBuilder<InterstitialEvent>& type);
    friend TypeAccess;
};
