#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// What both gates of the castle share: a tap jerks the wheel, and half a second later the gate sets off, to open when
/// it counts as closed and to close when it counts as open. It stands on the wheel's tap area.
class WheelGate : public Component {
public:
    Ref<AudioClip> descendingGateSound;  // at each journey that the wheel starts
    Ref<SceneObject> wheel;

    virtual void OpenCullis() = 0;
    virtual void CloseCullis() = 0;

protected:
    void Start() override;

    bool opens = false;  // by the newest journey, also before it ends

    virtual bool IsOpen() const = 0;  // changes only when a journey ends
    void TurnWheel(bool open);

private:
    void MetalGateClick_OnPointerDown(Object* sender, Vec2 position);
    void GateWeelRotation();
    void RotateBackWeel();
    void Handleclick1();

    static void Describe(TypeBuilder<WheelGate>& type);
    friend TypeAccess;
};
