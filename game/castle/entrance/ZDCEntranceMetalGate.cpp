#include "game/castle/entrance/ZDCEntranceMetalGate.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Sounds.h"

constexpr float PortcullisUp = 5;
static Vec3 PortcullisAt(float height) { return {2.65f, height, 0}; }

void ZDCEntranceMetalGate::Start() {
    metalGateOpen = false;
    WheelGate::Start();
}

void ZDCEntranceMetalGate::OpenCullis() {
    Kit::PlaySoundAt(*this, metalGatesOpen);
    TurnWheel(true);
    Slide(PortcullisUp, &ZDCEntranceMetalGate::GateOpen);
}

void ZDCEntranceMetalGate::CloseCullis() {
    Kit::PlaySoundAt(*this, metalGatesClose);
    TurnWheel(false);
    Slide(1.9f, &ZDCEntranceMetalGate::GateClose);
}

void ZDCEntranceMetalGate::TakeUpState(int) {
    opens = true;
    if (metalGate) metalGate->Place().SetPosition(PortcullisAt(PortcullisUp));
    GateOpen();
}

void ZDCEntranceMetalGate::Slide(float height, void (ZDCEntranceMetalGate::*then)()) {
    if (metalGate)
        Tweens::Start(metalGate, {.kind = TweenKind::MoveTo,
                                  .to = PortcullisAt(height),
                                  .ease = Ease::InOutSine,
                                  .local = true,
                                  .then = {this, then}});
}

void ZDCEntranceMetalGate::GateOpen() {
    metalGateOpen = true;
    checkIfGatesOmen.Raise();
}

void ZDCEntranceMetalGate::GateClose() {
    metalGateOpen = false;
    checkIfGatesOmen.Raise();
}

void ZDCEntranceMetalGate::Describe(TypeBuilder<ZDCEntranceMetalGate>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCEntranceMetalGate");
    type.Base<WheelGate>();
    type.Field("metalGatesOpen", &ZDCEntranceMetalGate::metalGatesOpen);
    type.Field("metalGatesClose", &ZDCEntranceMetalGate::metalGatesClose);
    type.Field("metalGate", &ZDCEntranceMetalGate::metalGate);
    type.Field("metalGateOpen", &ZDCEntranceMetalGate::metalGateOpen);
    type.Method("OpenMetalGate", &ZDCEntranceMetalGate::OpenMetalGate);
    type.Method("IsMetalGateOpen", &ZDCEntranceMetalGate::IsMetalGateOpen);
    type.Method("GateOpen", &ZDCEntranceMetalGate::GateOpen);
    type.Method("GateClose", &ZDCEntranceMetalGate::GateClose);
}
template struct Registered<ZDCEntranceMetalGate>;
