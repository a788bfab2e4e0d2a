#include "game/fairy/toys/ZDCFairyFlowerPillowCollDisableOnSit.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCFairyFlowerPillowCollDisableOnSit::Start() { FillFromCildren(socket); }

void ZDCFairyFlowerPillowCollDisableOnSit::Describe(TypeBuilder<ZDCFairyFlowerPillowCollDisableOnSit>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyFlowerPillowCollDisableOnSit");
    type.Base<ZDInteractive>();
    type.Field("socket", &ZDCFairyFlowerPillowCollDisableOnSit::socket);
}
template struct Registered<ZDCFairyFlowerPillowCollDisableOnSit>;
