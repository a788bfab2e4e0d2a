#include "game/wizard/dragons/ZDCWizardDragonGate.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardDragonGate::Start() {
    if (!gate || !wheel) return Kit::ReportSetUp("The dragon gate needs a gate and a wheel", this);
    Kit::OnTap(this, &ZDCWizardDragonGate::HandlePointerDown);
    if (auto gateClickable = gate->Below<ZDClickableObject>())
        gateClickable->OnPointerDown.Add(this, &ZDCWizardDragonGate::HandleGatePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardDragonGate::Rest);
}

void ZDCWizardDragonGate::Rest() {
    Kit::StopShow(*this);
    busy = {};
    gate->Place().SetPosition({GateX, isUp ? UpY : DownY, 0});
    wheel->Place().SetAngles({0, 0, isUp ? -180.f : 0.f});
    Kit::Show(button, isUp);
}

void ZDCWizardDragonGate::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, sound);
    isUp = !isUp;
    if (isUp) busy = Kit::TapLock(Owner());
    else Kit::Hide(button);
    Tweens::Start(wheel,
                  {.kind = TweenKind::RotateBy, .to = OnlyZ(isUp ? 0.5f : -0.5f), .time = 0.8f, .ease = Ease::InBack});
    Tweens::Start(gate, {.kind = TweenKind::MoveTo,
                         .to = OnlyY(isUp ? UpY : DownY),
                         .ease = Ease::InOutSine,
                         .local = true,
                         .then = {this, &ZDCWizardDragonGate::EnableBc2d}});
}

void ZDCWizardDragonGate::HandleGatePointerDown(Object*, Vec2) {
    if (isUp || busy) return;
    busy = Kit::TapLock(Owner());
    Tweens::Start(wheel, {.kind = TweenKind::PunchRotation,
                          .to = OnlyZ(10),
                          .time = 0.5f,
                          .then = {this, &ZDCWizardDragonGate::EnableBc2d}});
}

void ZDCWizardDragonGate::EnableBc2d() {
    busy = {};
    if (isUp) Kit::Show(button);
}

void ZDCWizardDragonGate::Describe(TypeBuilder<ZDCWizardDragonGate>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDragonGate");
    type.Base<ZDBehaviour>();
    type.Field("gate", &ZDCWizardDragonGate::gate);
    type.Field("wheel", &ZDCWizardDragonGate::wheel);
    type.Field("button", &ZDCWizardDragonGate::button);
    type.Field("isUp", &ZDCWizardDragonGate::isUp);
    type.Field("sound", &ZDCWizardDragonGate::sound);
    type.Method("EnableBc2d", &ZDCWizardDragonGate::EnableBc2d);
}
template struct Registered<ZDCWizardDragonGate>;
