#include "game/wizard/yard/ZDCWizardMailBox.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Children.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardMailBox::Start() {
    Kit::OnTap(this, &ZDCWizardMailBox::HandlePointerDown);
    SetOpen(false);
}

void ZDCWizardMailBox::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySound(isOpen ? closeSound : openSound);
    SetOpen(!isOpen);
}

void ZDCWizardMailBox::SetOpen(bool open) {
    isOpen = open;
    Kit::Show(Kit::ChildAt(Owner(), 0), open);
    Kit::Show(Kit::ChildAt(Owner(), 1), !open);
}

void ZDCWizardMailBox::Describe(TypeBuilder<ZDCWizardMailBox>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMailBox");
    type.Base<ZDBehaviour>();
    type.Field("isOpen", &ZDCWizardMailBox::isOpen);
    type.Field("openSound", &ZDCWizardMailBox::openSound);
    type.Field("closeSound", &ZDCWizardMailBox::closeSound);
}
template struct Registered<ZDCWizardMailBox>;
