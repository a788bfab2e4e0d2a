#include "game/wizard/garden/ZDCWizardBirb.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardBirb::Start() { Kit::OnTap(this, &ZDCWizardBirb::Clickable_OnPointerDown); }

void ZDCWizardBirb::Clickable_OnPointerDown(Object*, Vec2) {
    const auto shell = Owner().Get<SpriteRenderer>();
    if (shell) shell->sprite = isHatched ? nullptr : halfEgg;
    isShellGone = std::exchange(isHatched, true);
    if (isShellGone) return SetCollider(false);
    if (const auto area = Owner().Get<BoxCollider>(); area && shell) {  // the chick looks out above the rest
        area->SetSize(shell->WorldBounds().Size());
        area->SetOffset(shell->WorldBounds().center - WorldPosition());
    }
    Kit::RestartEffect(Owner().Below<ZDEInstantiateParticleSystem>());
    Kit::Enable(birb);
    Kit::PlaySound(hatchSound);
}

void ZDCWizardBirb::Describe(TypeBuilder<ZDCWizardBirb>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardBirb");
    type.Base<ZDBehaviour>();
    type.Field("halfEgg", &ZDCWizardBirb::halfEgg);
    type.Field("birb", &ZDCWizardBirb::birb);
    type.Field("hatchSound", &ZDCWizardBirb::hatchSound);
}
template struct Registered<ZDCWizardBirb>;
