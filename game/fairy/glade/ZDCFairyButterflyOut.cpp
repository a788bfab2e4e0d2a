#include "game/fairy/glade/ZDCFairyButterflyOut.h"
#include "engine/core/TypeBuilder.h"

void ZDCFairyButterflyOut::Describe(TypeBuilder<ZDCFairyButterflyOut>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyButterflyOut");
    type.Base<Component>();
}
template struct Registered<ZDCFairyButterflyOut>;
