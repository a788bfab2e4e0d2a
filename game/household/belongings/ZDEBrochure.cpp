#include "game/household/belongings/ZDEBrochure.h"
#include "engine/core/TypeBuilder.h"

void ZDEBrochure::Describe(TypeBuilder<ZDEBrochure>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBrochure");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDEBrochure>;
