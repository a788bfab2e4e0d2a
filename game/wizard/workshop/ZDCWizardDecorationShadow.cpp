#include "game/wizard/workshop/ZDCWizardDecorationShadow.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

static const ContentName<ZDCWizardDecorationShadow> CraftedTag("CraftedDeco", NameOf::Tag);

bool ZDCWizardDecorationShadow::IsForBoard(const SceneObject& thing) const { return thing.tag == CraftedTag; }

void ZDCWizardDecorationShadow::Describe(TypeBuilder<ZDCWizardDecorationShadow>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDecorationShadow");
    type.Base<HeldThingShadows>();
    type.Field("set", &ZDCWizardDecorationShadow::set);
}
template struct Registered<ZDCWizardDecorationShadow>;
