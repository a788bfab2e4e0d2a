#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// A flower that runs through its pictures once, at a tap or when the music box asks it to.
class ZDCWizardDancingFlowers : public ZDBehaviour {
public:
    std::vector<Ref<Sprite>> sprites;  // the first is the one at rest
    bool backwardAnimation = false;    // comes back through the same pictures
    Ref<AudioClip> sound;

    void Dance();  // from the beginning, also when it dances already

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> spriteRenderer;
    bool isDancing = false;

    void Rest();
    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    Routine YDance();

    static void Describe(TypeBuilder<ZDCWizardDancingFlowers>& type);
    friend TypeAccess;
};
