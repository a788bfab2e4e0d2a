#pragma once
#include "game/core/resources/RuntimeResourceBase.h"

/// Fills the sprite renderer on its object.
class ResourcesRuntimeSprite : public RuntimeResourceBase {
public:
    Ref<engine::SpriteRenderer> SpriteRenderer();
    Ref<Object> GetObject() override;
    void SetObject(Object* object) override;

private:
    Ref<engine::SpriteRenderer> _spriteRenderer;

    static void Describe(TypeBuilder<ResourcesRuntimeSprite>& type);
    friend TypeAccess;
};
