#pragma once
#include "game/core/resources/RuntimeResourceBase.h"

/// Fills the video player on its object.
class VideoPlayerRuntimeResources : public RuntimeResourceBase {
public:
    Ref<VideoPlayer> Player();
    Ref<Object> GetObject() override;
    void SetObject(Object* object) override;

private:
    Ref<VideoPlayer> _player;

    static void Describe(TypeBuilder<VideoPlayerRuntimeResources>& type);
    friend TypeAccess;
};
