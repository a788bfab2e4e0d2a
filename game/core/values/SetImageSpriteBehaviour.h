#pragma once
#include "game/core/values/ValueBinder.h"

class SetImageSpriteBehaviour : public SpriteBinder<Picture> {
    void Show(const Ref<Sprite>& sprite) override;
    static void Describe(TypeBuilder<SetImageSpriteBehaviour>& type);
    friend TypeAccess;
};
