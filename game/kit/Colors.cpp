#include "game/kit/Colors.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Objects.h"

void Kit::Tint(SceneObject* object, const Color& color) {
    EachBelow<SpriteRenderer>(object, Inactive::Include, [&](SpriteRenderer& renderer) { renderer.color = color; });
}

void Kit::SetAlpha(SceneObject* object, float alpha) {
    EachBelow<SpriteRenderer>(object, Inactive::Include, [&](SpriteRenderer& renderer) { renderer.color.a = alpha; });
}
