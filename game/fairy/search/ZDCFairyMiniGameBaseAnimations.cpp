#include "game/fairy/search/ZDCFairyMiniGameBaseAnimations.h"
#include "engine/core/TypeBuilder.h"

void ZDCFairyMiniGameBaseAnimations::Describe(TypeBuilder<ZDCFairyMiniGameBaseAnimations>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyMiniGameBaseAnimations");
    type.Base<ZDBehaviour>();
    type.Method("PlayAnimation", &ZDCFairyMiniGameBaseAnimations::PlayAnimation);
}
template struct Registered<ZDCFairyMiniGameBaseAnimations>;
