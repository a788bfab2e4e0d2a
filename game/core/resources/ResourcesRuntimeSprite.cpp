#include "game/core/resources/ResourcesRuntimeSprite.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

Ref<engine::SpriteRenderer> ResourcesRuntimeSprite::SpriteRenderer() {
    if (!_spriteRenderer) _spriteRenderer = Owner().Get<engine::SpriteRenderer>();
    return _spriteRenderer;
}
Ref<Object> ResourcesRuntimeSprite::GetObject() {
    return SpriteRenderer() ? Ref<Object>(SpriteRenderer()->sprite) : nullptr;
}
void ResourcesRuntimeSprite::SetObject(Object* object) {
    if (SpriteRenderer()) SpriteRenderer()->sprite = As<Sprite>(object);
}
void ResourcesRuntimeSprite::Describe(TypeBuilder<ResourcesRuntimeSprite>& type) {
    type.Name("Game", "ResourcesRuntimeSprite");
    type.Base<RuntimeResourceBase>();
}
template struct Registered<ResourcesRuntimeSprite>;
