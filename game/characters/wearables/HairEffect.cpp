#include "game/characters/wearables/HairEffect.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/Engine.h"

void Describe(TypeBuilder<HairEffect>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHat+HatEffect");
    type.Choice("HideMainHair", HairEffect::HideMainHair);
    type.Choice("HideAllHair", HairEffect::HideAllHair);
    type.Choice("HideNothing", HairEffect::HideNothing);
}
template struct Registered<HairEffect>;
