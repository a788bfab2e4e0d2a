#include "game/services/ads/system/DestroyNotifyComponent.h"
#include "engine/core/TypeBuilder.h"

void DestroyNotifyComponent::Describe(TypeBuilder<DestroyNotifyComponent>& type) {
    type.Name("Game", "Ads.Core.DestroyNotifyComponent");
    type.Base<Component>();
    type.NeverSaved();
    type.Event("Destroyed", &DestroyNotifyComponent::Destroyed);
}
template struct Registered<DestroyNotifyComponent>;
