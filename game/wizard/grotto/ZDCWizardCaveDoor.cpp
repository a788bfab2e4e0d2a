#include "game/wizard/grotto/ZDCWizardCaveDoor.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Taps.h"
#include "game/wizard/grotto/ZDCWizardWallChanger.h"

void ZDCWizardCaveDoor::Start() { Kit::OnTap(this, &ZDCWizardCaveDoor::OnPointerDown); }

void ZDCWizardCaveDoor::OnPointerDown(Object*, Vec2) {
    auto hop = [&](SceneObject* crystal, int number, Vec2 up) {
        ZDCWizardWallChanger::Slide(crystal, up, 0.2f);
        ZDCWizardWallChanger::Slide(crystal, wallChanger->PlaceOfButton(number), 0.2f, 0.2f);
    };
    hop(crystalYellow, 1, wallChanger->yellowToPos);
    hop(crystalPurple, 2, wallChanger->purpleToPos);
    hop(crystalCyan, 3, wallChanger->cyanToPos);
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
