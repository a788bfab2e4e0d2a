#include "game/castle/entrance/WheelGate.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void WheelGate::Start() { Kit::OnTap(this, &WheelGate::MetalGateClick_OnPointerDown); }

void WheelGate::MetalGateClick_OnPointerDown(Object*, Vec2) {
    opens = !IsOpen();
    GateWeelRotation();
}

void WheelGate::GateWeelRotation() {
    if (!wheel) return Handleclick1();
    Tweens::Start(wheel, {.kind = TweenKind::RotateTo,
                          .to = Vec3{0, 0, 10},
                          .time = 0.25f,
                          .ease = Ease::InBack,
                          .local = true,
                          .then = {this, &WheelGate::RotateBackWeel}});
}

void WheelGate::RotateBackWeel() {
    Tweens::Start(wheel, {.kind = TweenKind::RotateTo,
                          .to = Vec3{0, 0, 0},
                          .time = 0.25f,
                          .ease = Ease::OutBack,
                          .local = true,
                          .then = {this, &WheelGate::Handleclick1}});
}

void WheelGate::Handleclick1() {
    if (IsOpen()) CloseCullis();
    else OpenCullis();
    Kit::PlaySoundAt(*this, descendingGateSound);
}

void WheelGate::TurnWheel(bool open) {
    opens = open;
    const Vec3 turned{0, 0, open ? 180.f : -180.f};
    if (wheel)
        Tweens::Start(wheel, {.kind = TweenKind::RotateTo, .to = turned, .ease = Ease::InOutBack, .local = true});
}

void WheelGate::Describe(TypeBuilder<WheelGate>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.WheelGate");
    type.Base<Component>();
    type.Field("descendingGateSound", &WheelGate::descendingGateSound);
    type.Field("wheel", &WheelGate::wheel);
    type.Method("RotateBackWeel", &WheelGate::RotateBackWeel);
    type.Method("Handleclick1", &WheelGate::Handleclick1);
    type.Method("OpenCullis", &WheelGate::OpenCullis);
    type.Method("CloseCullis", &WheelGate::CloseCullis);
}
template struct Registered<WheelGate>;
