#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// An egg, shown by its own renderer. One tap hatches the chick; the next takes the rest of the shell away for good.
class ZDCWizardBirb : public ZDBehaviour {
public:
    Ref<Sprite> halfEgg;
    Ref<SpriteRenderer> birb;  // the chick
    Ref<AudioClip> hatchSound;

protected:
    void Start() override;

private:
    bool isHatched = false;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardBirb>& type);
    friend TypeAccess;
};
