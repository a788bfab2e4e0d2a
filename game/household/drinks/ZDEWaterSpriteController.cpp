#include "game/household/drinks/ZDEWaterSpriteController.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"

Color ZDEWaterSpriteController::color() const {
    Ref<SpriteRenderer> renderer = Owner().Get<SpriteRenderer>();
    return renderer ? renderer->color : Color{};
}

void ZDEWaterSpriteController::SetColor(const Color& color) {
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Include, [&](SpriteRenderer& part) { part.color = color; });
}

void ZDEWaterSpriteController::LateUpdate() {
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Skip, [&](SpriteRenderer& part) {
        part.liquid = Liquid{fill, circleShink};
    });
}

void ZDEWaterSpriteController::Describe(TypeBuilder<ZDEWaterSpriteController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWaterSpriteController");
    type.Base<Component>();
    type.Field("fill", &ZDEWaterSpriteController::fill);
    type.Field("circleShink", &ZDEWaterSpriteController::circleShink);
}
template struct Registered<ZDEWaterSpriteController>;
