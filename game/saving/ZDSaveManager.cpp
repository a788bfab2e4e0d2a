#include "game/saving/ZDSaveManager.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/values/ScriptableValue.h"

void ZDSaveManager::Describe(TypeBuilder<ZDSaveManager>& type) {
    type.Name("Game", "Zandrel.Core.ZDSaveManager");
    type.Base<Asset, IManager>();
    type.Field("LastRoom", &ZDSaveManager::LastRoom);
    type.Field("LastRoomPercent", &ZDSaveManager::LastRoomPercent);
}
template struct Registered<ZDSaveManager>;
