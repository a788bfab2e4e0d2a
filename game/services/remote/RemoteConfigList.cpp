#include "game/services/remote/RemoteConfigList.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/remote/CustomRemoteConfig.h"

void RemoteConfigList::Describe(TypeBuilder<RemoteConfigList>& type) {
    type.Name("Game", "RemoteConfigList");
    type.Base<Asset>();
    type.Field("configParams", &RemoteConfigList::configParams);
}
template struct Registered<RemoteConfigList>;
