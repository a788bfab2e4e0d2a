#include "game/saving/ZDShareItem.h"
#include "engine/core/TypeBuilder.h"
#include "game/runtime/device/RuntimeGameInformations.h"

bool ZDShareItem::IsFromThisGame() const {
    auto game = RuntimeGameInformations::Instance();
    return game && shareInformations.originGame == game->gameName;
}

void ZDShareItem::Describe(TypeBuilder<ZDShareItem>& type) {
    type.Name("Game", "Zandrel.Core.ZDShareItem");
    type.Base<Component>();
    type.Field("shareInformations", &ZDShareItem::shareInformations);
    type.Field("ImDone", &ZDShareItem::ImDone);
}
template struct Registered<ZDShareItem>;

void ShareInformations::Describe(TypeBuilder<ShareInformations>& type) {
    type.Name("Game", "Zandrel.Core.ShareInformations");
    type.Field("originGame", &ShareInformations::originGame);
    type.Field("currentGame", &ShareInformations::currentGame);
    type.Field("objectID", &ShareInformations::objectID);
    type.Field("staticObjectID", &ShareInformations::staticObjectID);
}
template struct Registered<ShareInformations>;
