#include "game/menus/widgets/UIBannerFreeGamesCrossPromo.h"
#include "engine/core/TypeBuilder.h"

void UIBannerFreeGamesCrossPromo::Describe(TypeBuilder<UIBannerFreeGamesCrossPromo>& type) {
    type.Name("Game", "UIBannerFreeGamesCrossPromo");
    type.Base<Component>();
}
template struct Registered<UIBannerFreeGamesCrossPromo>;
