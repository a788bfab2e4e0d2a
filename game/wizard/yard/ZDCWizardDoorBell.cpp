#include "game/wizard/yard/ZDCWizardDoorBell.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardDoorBell::Start() {
    Kit::OnTap(this, &ZDCWizardDoorBell::Clickable_OnPointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardDoorBell::Rest);
}

void ZDCWizardDoorBell::Clickable_OnPointerDown(Object*, Vec2) {
    if (isPressed) return;
    isPressed = true;
    Kit::PlaySound(buzzSOund);
    Kit::Hide(onSprite);
    StartRoutine(ActivateAgain());
}

Routine ZDCWizardDoorBell::ActivateAgain() {
    co_await Seconds(0.1f);
    Rest();
}

void ZDCWizardDoorBell::Rest() {
    Kit::StopShow(*this);
    Kit::Show(onSprite);
    isPressed = false;
}

void ZDCWizardDoorBell::Describe(TypeBuilder<ZDCWizardDoorBell>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDoorBell");
    type.Base<ZDBehaviour>();
    type.Field("onSprite", &ZDCWizardDoorBell::onSprite);
    type.Field("buzzSOund", &ZDCWizardDoorBell::buzzSOund);
}
template struct Registered<ZDCWizardDoorBell>;
