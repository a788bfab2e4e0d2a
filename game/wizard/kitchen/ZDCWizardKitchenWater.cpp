#include "game/wizard/kitchen/ZDCWizardKitchenWater.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"

void ZDCWizardKitchenWater::Start() {
    ac.Loop(*this, sound, 0.4f);
    if (Fill(sr)) StartRoutine(WaterAnimation());
}

Routine ZDCWizardKitchenWater::WaterAnimation() {
    for (bool shown = false;; shown = !shown) {
        co_await Seconds(0.2f);
        sr->SetEnabled(shown);
    }
}

void ZDCWizardKitchenWater::Describe(TypeBuilder<ZDCWizardKitchenWater>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardKitchenWater");
    type.Base<ZDBehaviour>();
    type.Field("sound", &ZDCWizardKitchenWater::sound);
}
template struct Registered<ZDCWizardKitchenWater>;
