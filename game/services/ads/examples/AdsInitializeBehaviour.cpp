#include "game/services/ads/examples/AdsInitializeBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/system/AdSystem.h"

Task<std::optional<AdNetworks>> AdsInitializeBehaviour::DownloadAsync() { co_return std::nullopt; }

Task<> AdsInitializeBehaviour::Initialize() {
    co_await AdSystem::InstallAsync();
    const std::optional<AdNetworks> settings = co_await DownloadAsync();
    settings.value_or(_defaultSettings).ApplyTo(AdSystem::Instance());
}

void AdsInitializeBehaviour::Describe(TypeBuilder<AdsInitializeBehaviour>& type) {
    type.Name("Game", "AdsInitializeBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_defaultSettings", &AdsInitializeBehaviour::_defaultSettings);
}
template struct Registered<AdsInitializeBehaviour>;
