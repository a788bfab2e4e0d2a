#include "game/services/ads/interstitials/InterstitialBlueprintHolder.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void InterstitialBlueprintHolder::Describe(TypeBuilder<InterstitialBlueprintHolder>& type) {
    type.Name("Game", "InterstitialBlueprintHolder");
    type.Base<Asset>();
    type.Field("interstitialBlueprint", &InterstitialBlueprintHolder::interstitialBlueprint);
}
template struct Registered<InterstitialBlueprintHolder>;
