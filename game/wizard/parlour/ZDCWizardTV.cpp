#include "game/wizard/parlour/ZDCWizardTV.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Children.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"

void ZDCWizardTV::Start() { Kit::OnTap(this, &ZDCWizardTV::HandlePointerDown); }

void ZDCWizardTV::Play() {
    SetCollider(true);
    Show(1);
}

void ZDCWizardTV::Stop() {
    SetCollider(false);
    Show(0);
}

void ZDCWizardTV::HandlePointerDown(Object*, Vec2) { Show(Kit::Wrapped(index + 1, NumOfChilds())); }

void ZDCWizardTV::Show(int picture) {
    index = picture;
    Ref<SceneObject> shown = Kit::ChildAt(Owner(), index);
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Skip, [&](SpriteRenderer& each) {
        if (&each.Owner() != &Owner()) each.SetEnabled(&each.Owner() == shown.Get());
    });
}

void ZDCWizardTV::Describe(TypeBuilder<ZDCWizardTV>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardTV");
    type.Base<ZDBehaviour>();
    type.Field("index", &ZDCWizardTV::index);
    type.Method("Play", &ZDCWizardTV::Play);
    type.Method("Stop", &ZDCWizardTV::Stop);
}
template struct Registered<ZDCWizardTV>;
