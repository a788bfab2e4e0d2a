#pragma once
#include "game/core/resources/RuntimeResourceBase.h"

/// Keeps a film ready for whoever asks.
class ResourcesRuntimeVideoLoader : public RuntimeResourceBase {
public:
    Ref<engine::VideoClip> VideoClip() const { return _videoClip; }
    Ref<Object> GetObject() override;
    void SetObject(Object* object) override;

private:
    Ref<engine::VideoClip> _videoClip;

    static void Describe(TypeBuilder<ResourcesRuntimeVideoLoader>& type);
    friend TypeAccess;
};
