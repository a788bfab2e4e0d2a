#include "game/services/ads/interstitials/InterstitialEvent.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/interstitials/InterstitialAdsBehaviour.h"
#include "game/services/analytics/AnalyticEventPipe.h"

void InterstitialEvent::Start() {
    _interstitialAdsBehaviour->OnInterstitialClosed.Add(this, &InterstitialEvent::OnInterstitalClosed);
}

void InterstitialEvent::OnInterstitalClosed() {
    Log::Info("Interstitial Closed...calling " + eventName);
    eventPipe->InvokeSimpleEvent(eventName);
}

void InterstitialEvent::Describe(TypeBuilder<InterstitialEvent>& type) {
    type.Name("Game", "InterstitialEvent");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("eventPipe", &InterstitialEvent::eventPipe);
    type.Field("eventName", &InterstitialEvent::eventName);
    type.Field("_interstitialAdsBehaviour", &InterstitialEvent::_interstitialAdsBehaviour);
}
template struct Registered<InterstitialEvent>;
