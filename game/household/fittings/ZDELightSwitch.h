#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A press toggles each active light below `lights`.
class ZDELightSwitch : public ZDInteractive {
public:
    Ref<SceneObject> lights;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDELightSwitch>& type);
    friend TypeAccess;
};
