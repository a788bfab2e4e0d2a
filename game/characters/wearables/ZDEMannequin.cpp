#include "game/characters/wearables/ZDEMannequin.h"
#include "engine/core/TypeBuilder.h"

void ZDEMannequin::Describe(TypeBuilder<ZDEMannequin>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMannequin");
    type.Base<Component>();
    type.Field("bodyType", &ZDEMannequin::bodyType);
}
template struct Registered<ZDEMannequin>;
