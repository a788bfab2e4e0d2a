#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDCWizardWallChanger;

/// A door that never opens. A knock makes the crystals of the wall changer hop, to show what does.
class ZDCWizardCaveDoor : public ZDBehaviour {
public:
    Ref<SceneObject> crystalYellow, crystalPurple, crystalCyan;
    Ref<ZDCWizardWallChanger> wallChanger;

protected:
    void Start() override;

private:
    void OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardCaveDoor>& type);
    friend TypeAccess;
};
