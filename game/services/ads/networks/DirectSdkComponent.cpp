#include "game/services/ads/networks/DirectSdkComponent.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/networks/AdSdks.h"
#include "game/services/ads/networks/IAdNetwork.h"

void DirectSdkComponent::Wake() {
    IAdNetwork& sdk = *AdSdks::Current().direct;
    sdk.Configure("publisherId", publisherId);
    sdk.Configure("securityToken", securityToken);
    sdk.Start();
}

void DirectSdkComponent::Describe(TypeBuilder<DirectSdkComponent>& type) {
    type.Name("Game", "DirectSdkComponent");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<DirectSdkComponent>;
