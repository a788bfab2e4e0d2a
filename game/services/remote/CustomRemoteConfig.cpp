#include "game/services/remote/CustomRemoteConfig.h"
#include "engine/core/TypeBuilder.h"

void CustomRemoteConfig::Describe(TypeBuilder<CustomRemoteConfig>& type) {
    type.Name("Game", "CustomRemoteConfig");
    type.Base<Asset>();
    type.Field("JsonKey", &CustomRemoteConfig::JsonKey);
}
template struct Registered<CustomRemoteConfig>;
