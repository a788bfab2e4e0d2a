#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Shows an object, a glow or a hint, only while a finger holds the thing.
class ZDEOnHoldObject : public ZDInteractive {
public:
    Ref<SceneObject> myObject;

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDEOnHoldObject>& type);
    friend TypeAccess;
};
