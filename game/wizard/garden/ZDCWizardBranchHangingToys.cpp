#include "game/wizard/garden/ZDCWizardBranchHangingToys.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "game/kit/Objects.h"
#include "game/kit/TapLock.h"
#include "game/kit/Taps.h"

void ZDCWizardBranchHangingToys::Start() { Kit::OnTap(this, &ZDCWizardBranchHangingToys::HandlePointerDown); }

void ZDCWizardBranchHangingToys::HandlePointerDown(Object*, Vec2) {
    Kit::EachBelow<Body>(&Owner(), Inactive::Skip, [&](Body& toy) {
        if (&toy.Owner() != &Owner())
            toy.AddForce({static_cast<float>(Chance().Below(-50, 50)), 0}, ForceMode::Impulse);
    });
    Kit::LockTapsFor(Owner(), 4);
}

void ZDCWizardBranchHangingToys::Describe(TypeBuilder<ZDCWizardBranchHangingToys>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardBranchHangingToys");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCWizardBranchHangingToys>;
