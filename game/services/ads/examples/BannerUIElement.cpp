#include "game/services/ads/examples/BannerUIElement.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"

void BannerUIElement::Describe(TypeBuilder<BannerUIElement>& type) {
    type.Name("Game", "BannerUIElement");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_defaultCanvasHeight", &BannerUIElement::_defaultCanvasHeight);
    type.Field("_defaultValue", &BannerUIElement::_defaultValue);
    type.Field("_iosBonus", &BannerUIElement::_iosBonus);
    type.Field("_layoutElement", &BannerUIElement::_layoutElement);
    type.Field("_layoutGroup", &BannerUIElement::_layoutGroup);
}
template struct Registered<BannerUIElement>;
