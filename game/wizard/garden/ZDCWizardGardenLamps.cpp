#include "game/wizard/garden/ZDCWizardGardenLamps.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardGardenLamps::Start() {
    ShowState();
    Kit::OnTap(this, &ZDCWizardGardenLamps::Clickable_OnPointerDown);
}

void ZDCWizardGardenLamps::ShowState() {
    Kit::Enable(onState, isOn);
    Kit::Enable(offState, !isOn);
}

void ZDCWizardGardenLamps::Clickable_OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    ShowState();
    Kit::PlaySound(isOn ? offSound : onSound);
}

void ZDCWizardGardenLamps::Describe(TypeBuilder<ZDCWizardGardenLamps>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardGardenLamps");
    type.Base<ZDBehaviour>();
    type.Field("onState", &ZDCWizardGardenLamps::onState);
    type.Field("offState", &ZDCWizardGardenLamps::offState);
    type.Field("offSound", &ZDCWizardGardenLamps::offSound);
    type.Field("onSound", &ZDCWizardGardenLamps::onSound);
}
template struct Registered<ZDCWizardGardenLamps>;
