#include "game/runtime/resources/ResourcesRuntimeVideoLoader.h"
#include "engine/audio/VideoClip.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/runtime/resources/ResourcesRuntimeSprite.h"
#include "game/runtime/resources/VideoPlayerRuntimeResources.h"

Ref<Object> ResourcesRuntimeVideoLoader::GetObject() { return _videoClip; }
void ResourcesRuntimeVideoLoader::SetObject(Object* object) { _videoClip = As<engine::VideoClip>(object); }
void ResourcesRuntimeVideoLoader::Describe(TypeBuilder<ResourcesRuntimeVideoLoader>& type) {
    type.Name("Game", "ResourcesRuntimeVideoLoader");
    type.Base<RuntimeResourceBase>();
}
template struct Registered<ResourcesRuntimeVideoLoader>;
