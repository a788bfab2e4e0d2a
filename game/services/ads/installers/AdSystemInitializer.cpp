#include "game/services/ads/installers/AdSystemInitializer.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/installers/DirectAdSystemInstaller.h"
#include "game/services/ads/installers/GatedAdSystemInstaller.h"
#include "game/services/ads/installers/MediationAdSystemInstaller.h"
#include "game/services/ads/installers/ScriptableAdNetworks.h"
#include "game/services/ads/system/AdNetworkNames.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/system/AdSystemInitializerAttribute.h"
#include "game/services/ads/units/IBannerAd.h"
#include "game/services/ads/units/IInterstitialAd.h"
#include "game/services/ads/units/IRewardedAd.h"
#include "game/services/remote/RemoteConfigHandler.h"

namespace {

[[maybe_unused]] const bool networksAreDeclared = [] {
    using Record = AdSystemInitializerAttribute;
    Record::Declared() = {Record::Of<MediationAdSystemInstaller>(AdNetworkNames::Mediation),
                          Record::Of<DirectAdSystemInstaller>(AdNetworkNames::Direct),
                          Record::Of<GatedAdSystemInstaller>(AdNetworkNames::Gated)};
    return true;
}();

// An entry's `enabled` is only logged.
template <class T> void ApplyJson(AdSystem& system, Ref<ScriptableAdNetworks> list) {
    if (!list) return;
    for (const auto& ad : system.Get<T>()) {
        auto entry = std::ranges::find(list->info, ad->NetworkName, &AdNetworkInfo::network);
        if (entry == list->info.end()) continue;
        system.SetPriority(ad, entry->priority);
        Log::Info("Ads Priority provider: " + ad->ClassName() + " priority: " + std::to_string(entry->priority) +
                  " enabled: " + (entry->enabled ? "True" : "False"));
    }
}

}

Task<> AdSystemInitializer::InstallAndRank() {
    using enum AdSystem::InitializeState;
    if (AdSystem::Instance().InitState == None) AdSystem::InstallAsync();
    // The installation may be that of an earlier scene.
    while (IsAlive() && AdSystem::Instance().InitState == Initializing) co_await NextFrame();
    if (!IsAlive()) co_return;
    Handler_OnDataSet();
    if (handler) handler->OnDataSet.Add(this, &AdSystemInitializer::Handler_OnDataSet);
}

void AdSystemInitializer::Handler_OnDataSet() {
    ApplyJson<IRewardedAd>(AdSystem::Instance(), rewarded);
    ApplyJson<IInterstitialAd>(AdSystem::Instance(), interstitial);
    ApplyJson<IBannerAd>(AdSystem::Instance(), banner);
}

void AdSystemInitializer::Describe(TypeBuilder<AdSystemInitializer>& type) {
    type.Name("Game", "AdSystemInitializer");
    type.Base<Component>();
    type.Field("interstitial", &AdSystemInitializer::interstitial);
    type.Field("rewarded", &AdSystemInitializer::rewarded);
    type.Field("banner", &AdSystemInitializer::banner);
    type.Field("handler", &AdSystemInitializer::handler);
}
template struct Registered<AdSystemInitializer>;
