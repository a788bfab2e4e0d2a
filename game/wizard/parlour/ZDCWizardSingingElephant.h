#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A musical toy: a tap pulls its handle down, and it sings while the handle creeps back.
class ZDCWizardSingingElephant : public ZDBehaviour {
public:
    Ref<SceneObject> handle;
    Ref<AudioClip> elephantSound;

protected:
    void Start() override;

private:
    bool clicked = false;

    void HandlePointerDown(Object* sender, Vec2 position);
    Routine PlayAndMoveBack();
    void Reset();
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardSingingElephant>& type);
    friend TypeAccess;
};
