#pragma once
#include "engine/core/Event.h"
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "game/core/Engine.h"

/// A knob that follows a finger within a circle and glides back when it is let go.
class ZDJoystick : public Component, public IPointerDown, public IPointerUp {
public:
    Event<Vec3> dragged;  // every frame while held; of length 1 at the rim, finer near the middle
    Ref<UIRectangle> joystick;
    float radius = 100;  // in the world, which on a canvas of the screen is pixels

    void PointerDown(const PointerEvent& event) override { pointerID = event.finger; }
    void PointerUp(const PointerEvent& event) override { pointerID = NotHeld; }

protected:
    void Start() override;
    void Update() override;
    void OnDisabled() override { pointerID = NotHeld; }  // it would never hear of the release

private:
    static constexpr int NotHeld = -99;

    Vec2 target;  // of the knob, in the world
    int pointerID = NotHeld;

    static void Describe(TypeBuilder<ZDJoystick>& type);
    friend TypeAccess;
};
