#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A tree that laughs at one tap and dozes off at the next. Its first picture is the sleeping face,
/// which lies over the smile and fades away.
class ZDCWizardSmilingTree : public ZDBehaviour {
public:
    bool isSmiling = false;
    Ref<AudioClip> laughSound;

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> spriteRenderer;

    void HandlePointerDown(Object* sender, Vec2 position);
    Routine Animate(bool fadeOut);

    static void Describe(TypeBuilder<ZDCWizardSmilingTree>& type);
    friend TypeAccess;
};
