#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

/// A portcullis with a winch. A tap on the winch, which is this object, raises or lowers it; a tap on the lowered gate
/// only rattles the wheel.
class ZDCWizardDragonGate : public ZDBehaviour {
public:
    Ref<SceneObject> gate;  // with a clickable of its own
    Ref<SceneObject> wheel;
    Ref<SceneObject> button;  // shown while the gate is fully up
    bool isUp = false;
    Ref<AudioClip> sound;

    void EnableBc2d();

protected:
    void Start() override;

private:
    static constexpr float GateX = 0.867f, DownY = 1.33f, UpY = 3.7f;

    Kit::TapLock busy;  // while it rises or rattles

    void Rest();
    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleGatePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardDragonGate>& type);
    friend TypeAccess;
};
