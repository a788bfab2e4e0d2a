#include "game/core/resources/ResourcesRuntimeVideoLoader.h"
#include "engine/core/TypeBuilder.h"
#include "engine/film/VideoClip.h"

Ref<Object> ResourcesRuntimeVideoLoader::GetObject() { return _videoClip; }
void ResourcesRuntimeVideoLoader::SetObject(Object* object) { _videoClip = As<engine::VideoClip>(object); }
void ResourcesRuntimeVideoLoader::Describe(TypeBuilder<ResourcesRuntimeVideoLoader>& type) {
    type.Name("Game", "ResourcesRuntimeVideoLoader");
    type.Base<RuntimeResourceBase>();
}
template struct Registered<ResourcesRuntimeVideoLoader>;
