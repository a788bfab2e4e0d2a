#include "game/wizard/grotto/ZDCWizardWaterfall.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/kit/FlipBook.h"

void ZDCWizardWaterfall::SetRunning(bool isRunning) {
    StopRoutines();
    move = isRunning && !sprites.empty();
    if (move) StartRoutine(AnimateWater());
}

Routine ZDCWizardWaterfall::AnimateWater() {
    Kit::FlipBook frames(sprites);
    while (move) co_await frames.Forward(*this, 0.1f);
}

void ZDCWizardWaterfall::Describe(TypeBuilder<ZDCWizardWaterfall>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardWaterfall");
    type.Base<ZDBehaviour>();
    type.Field("sprites", &ZDCWizardWaterfall::sprites);
}
template struct Registered<ZDCWizardWaterfall>;
