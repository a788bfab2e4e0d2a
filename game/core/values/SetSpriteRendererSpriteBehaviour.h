#pragma once
#include "game/core/values/ValueBinder.h"

class SetSpriteRendererSpriteBehaviour : public SpriteBinder<SpriteRenderer> {
    void Show(const Ref<Sprite>& sprite) override;
    static void Describe(TypeBuilder<SetSpriteRendererSpriteBehaviour>& type);
    friend TypeAccess;
};
