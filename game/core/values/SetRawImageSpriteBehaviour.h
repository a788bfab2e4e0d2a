#pragma once
#include "game/core/values/ValueBinder.h"

class SetRawImageSpriteBehaviour : public SpriteBinder<TexturePicture> {
    void Show(const Ref<Sprite>& sprite) override;
    static void Describe(TypeBuilder<SetRawImageSpriteBehaviour>& type);
    friend TypeAccess;
};
