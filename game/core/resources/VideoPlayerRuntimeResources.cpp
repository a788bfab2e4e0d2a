#include "game/core/resources/VideoPlayerRuntimeResources.h"
#include "engine/core/TypeBuilder.h"
#include "engine/film/VideoClip.h"
#include "engine/film/VideoPlayer.h"
#include "engine/scene/SceneObject.h"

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
