#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A bell push whose light goes out for a moment while it buzzes.
class ZDCWizardDoorBell : public ZDBehaviour {
public:
    Ref<SceneObject> onSprite;
    Ref<AudioClip> buzzSOund;

protected:
    void Start() override;

private:
    bool isPressed = false;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    Routine ActivateAgain();
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardDoorBell>& type);
    friend TypeAccess;
};
