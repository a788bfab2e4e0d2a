#include "game/fairy/effects/bulbswitch.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"

void bulbswitch::OnPointerDown(Object*, Vec2) {
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Skip, [](SpriteRenderer& sprite) { sprite.SetEnabled(false); });
}

void bulbswitch::Describe(TypeBuilder<bulbswitch>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.bulbswitch");
    type.Base<ZDInteractive>();
    type.Field("sr", &bulbswitch::sr);
}
template struct Registered<bulbswitch>;
