#include "game/wizard/grotto/ZDCWizardCaveDoor.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Taps.h"
#include "game/wizard/grotto/ZDCWizardWallChanger.h"

void ZDCWizardCaveDoor::Start() { Kit::OnTap(this, &ZDCWizardCaveDoor::OnPointerDown); }

void ZDCWizardCaveDoor::OnPointerDown(Object*, Vec2) {
    auto hop = [](SceneObject* crystal, Vec2 up, Vec2 down) {
        ZDCWizardWallChanger::Slide(crystal, up, 0.2f);
        ZDCWizardWallChanger::Slide(crystal, down, 0.2f, 0.2f);
    };
    hop(crystalYellow, wallChanger->yellowToPos, wallChanger->yellowFromPos);
    hop(crystalPurple, wallChanger->purpleToPos, wallChanger->purpleFromPos);
    hop(crystalCyan, wallChanger->cyanToPos, wallChanger->cyanFromPos);
}

void ZDCWizardCaveDoor::Describe(TypeBuilder<ZDCWizardCaveDoor>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardCaveDoor");
    type.Base<ZDBehaviour>();
    type.Field("crystalYellow", &ZDCWizardCaveDoor::crystalYellow);
    type.Field("crystalPurple", &ZDCWizardCaveDoor::crystalPurple);
    type.Field("crystalCyan", &ZDCWizardCaveDoor::crystalCyan);
    type.Field("wallChanger", &ZDCWizardCaveDoor::wallChanger);
}
template struct Registered<ZDCWizardCaveDoor>;
