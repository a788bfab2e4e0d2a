#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Notes the picture of an animal, for state machines to change. It does nothing with it itself.
class ZDCChangeAnimal : public ZDInteractive {
public:
    Ref<SceneObject> animal;
    Ref<SpriteRenderer> animalSprite;  // found at the start

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDCChangeAnimal>& type);
    friend TypeAccess;
};
