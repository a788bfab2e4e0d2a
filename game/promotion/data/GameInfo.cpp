#include "game/promotion/data/GameInfo.h"
#include "engine/core/TypeBuilder.h"

void GameInfo::Describe(TypeBuilder<GameInfo>& type) {
    type.Name("Game", "CrossPromo.GameInfo");
    type.Base<HaveDynamicProperties>();
    type.Field("BundleIdentifier", &GameInfo::BundleIdentifier);
    type.Field("PublicName", &GameInfo::PublicName);
}
template struct Registered<GameInfo>;
