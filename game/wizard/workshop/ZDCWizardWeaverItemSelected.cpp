#include "game/wizard/workshop/ZDCWizardWeaverItemSelected.h"
#include "engine/core/TypeBuilder.h"

void ZDCWizardWeaverItemSelected::Describe(TypeBuilder<ZDCWizardWeaverItemSelected>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardWeaverItemSelected");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCWizardWeaverItemSelected>;
