#include "game/services/ads/installers/ScriptableAdNetworks.h"
#include "engine/core/TypeBuilder.h"

void ScriptableAdNetworks::Describe(TypeBuilder<ScriptableAdNetworks>& type) {
    type.Name("Game", "ScriptableAdNetworks");
    type.Base<Asset>();
    type.Field("info", &ScriptableAdNetworks::info);
}
template struct Registered<ScriptableAdNetworks>;
