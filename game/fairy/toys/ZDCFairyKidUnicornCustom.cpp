#include "game/fairy/toys/ZDCFairyKidUnicornCustom.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

std::vector<Ref<SpriteRenderer>> ZDCFairyKidUnicornCustom::Painted() const {
    return {Owner().Below<SpriteRenderer>(), backWing ? backWing->Below<SpriteRenderer>() : nullptr};
}

void ZDCFairyKidUnicornCustom::Describe(TypeBuilder<ZDCFairyKidUnicornCustom>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyKidUnicornCustom");
    type.Base<ColorChanger>();
    type.Field("backWing", &ZDCFairyKidUnicornCustom::backWing);
}
template struct Registered<ZDCFairyKidUnicornCustom>;
