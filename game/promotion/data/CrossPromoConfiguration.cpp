#include "game/promotion/data/CrossPromoConfiguration.h"
#include "engine/core/TypeBuilder.h"

void GameInfoReference::Describe(TypeBuilder<GameInfoReference>& type) {
    type.Name("Game", "CrossPromo.GameInfoReference");
    type.Base<HaveDynamicProperties>();
    type.Field("GameInfoKey", &GameInfoReference::GameInfoKey);
}
template struct Registered<GameInfoReference>;

void GamesGroup::Describe(TypeBuilder<GamesGroup>& type) {
    type.Name("Game", "CrossPromo.GamesGroup");
    type.Base<HaveDynamicProperties>();
    type.Field("GroupKey", &GamesGroup::GroupKey);
    type.Field("Items", &GamesGroup::Items);
}
template struct Registered<GamesGroup>;

void CrossPromoConfiguration::Describe(TypeBuilder<CrossPromoConfiguration>& type) {
    type.Name("Game", "CrossPromo.CrossPromoConfiguration");
    type.Base<HaveDynamicProperties>();
    type.Field("PublicName", &CrossPromoConfiguration::PublicName);
    type.Field("Groups", &CrossPromoConfiguration::Groups);
}
template struct Registered<CrossPromoConfiguration>;
