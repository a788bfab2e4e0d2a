#include "game/runtime/RuntimeResourceBase.h"
#include "engine/audio/VideoClip.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Json.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/runtime/ResourcesRuntimeSprite.h"
#include "game/runtime/ResourcesRuntimeVideoLoader.h"
#include "game/runtime/VideoPlayerRuntimeResources.h"

Ref<Object> RuntimeResourceBase::Load() {
    if (_loaded) return GetObject();
    if (!ResourceLoader) return nullptr;
    if (Ref<Object> present = GetObject()) Log::Error(Text() + " already got a reference: " + present->Text(), this);
    Ref<Object> object = ResourceLoader->Load(_resourceIdentifier);
    if (object) {
        SetObject(object);
        _loaded = true;
    } else {
        Log::Error(Json::Write(_resourceIdentifier), this);
    }
    return object;
}

void RuntimeResourceBase::Unload() {
    if (!_loaded || !ResourceLoader) return;
    _loaded = false;
    SetObject(nullptr);
}

void RuntimeResourceBase::Describe(TypeBuilder<RuntimeResourceBase>& type) {
    type.Name("Game", "RuntimeResourceBase");
    type.Base<Component>();
    type.Field("_resourceIdentifier", &RuntimeResourceBase::_resourceIdentifier);
    type.Field("_loadOnRoomChange", &RuntimeResourceBase::_loadOnRoomChange);
}
template struct Registered<RuntimeResourceBase>;

Ref<engine::SpriteRenderer> ResourcesRuntimeSprite::SpriteRenderer() {
    if (!_spriteRenderer) _spriteRenderer = Owner().Get<engine::SpriteRenderer>();
    return _spriteRenderer;
}
Ref<Object> ResourcesRuntimeSprite::GetObject() { return SpriteRenderer() ? Ref<Object>(SpriteRenderer()->sprite) : nullptr; }
void ResourcesRuntimeSprite::SetObject(Object* object) {
    if (SpriteRenderer()) SpriteRenderer()->sprite = As<Sprite>(object);
}
void ResourcesRuntimeSprite::Describe(TypeBuilder<ResourcesRuntimeSprite>& type) {
    type.Name("Game", "ResourcesRuntimeSprite");
    type.Base<RuntimeResourceBase>();
}
template struct Registered<ResourcesRuntimeSprite>;

Ref<Object> ResourcesRuntimeVideoLoader::GetObject() { return _videoClip; }
void ResourcesRuntimeVideoLoader::SetObject(Object* object) { _videoClip = As<engine::VideoClip>(object); }
void ResourcesRuntimeVideoLoader::Describe(TypeBuilder<ResourcesRuntimeVideoLoader>& type) {
    type.Name("Game", "ResourcesRuntimeVideoLoader");
    type.Base<RuntimeResourceBase>();
}
template struct Registered<ResourcesRuntimeVideoLoader>;

Ref<VideoPlayer> VideoPlayerRuntimeResources::Player() {
    if (!_player) _player = Owner().Get<VideoPlayer>();
    return _player;
}
Ref<Object> VideoPlayerRuntimeResources::GetObject() { return Player() ? Ref<Object>(Player()->clip) : nullptr; }
void VideoPlayerRuntimeResources::SetObject(Object* object) {
    if (Player()) Player()->clip = As<engine::VideoClip>(object);
}
void VideoPlayerRuntimeResources::Describe(TypeBuilder<VideoPlayerRuntimeResources>& type) {
    type.Name("Game", "VideoPlayerRuntimeResources");
    type.Base<RuntimeResourceBase>();
}
template struct Registered<VideoPlayerRuntimeResources>;
