#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A clapperboard, hinged on the right. One press opens its lid, the next closes it.
class ZDEActionBoard : public ZDInteractive {
public:
    Ref<SpriteRenderer> topSprite;
    Ref<AudioClip> sound;  // of opening

protected:
    void Start() override;
    void OnPressed(Object* sender, Vec2 position) override;

private:
    bool isOpen = false;

    static void Describe(TypeBuilder<ZDEActionBoard>& type);
    friend TypeAccess;
};
