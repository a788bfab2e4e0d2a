#include "game/wizard/workshop/ZDCWizardDwarfRoomX.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

void ZDCWizardDwarfRoomX::Start() { Kit::OnTap(this, &ZDCWizardDwarfRoomX::Clickable_OnPointerDown); }

void ZDCWizardDwarfRoomX::Clickable_OnPointerDown(Object*, Vec2) {
    Kit::Enable(currentState == 0 ? x : Kit::At(sprites, currentState - 1), false);
    Kit::Enable(Kit::At(sprites, currentState));
    Kit::PlaySound(digSound);
    if (++currentState <= 3) Kit::RestartEffect(tapParticle);
    if (currentState < Kit::Count(sprites)) return;

    Kit::Enable(Owner().Get<BoxCollider>(), false);
    Kit::Show(spawnerGO);
    Kit::PlaySound(chestOpenSound);
    Joys::Celebrate(WorldPosition());
    currentState = 0;
}

void ZDCWizardDwarfRoomX::Describe(TypeBuilder<ZDCWizardDwarfRoomX>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDwarfRoomX");
    type.Base<ZDBehaviour>();
    type.Field("x", &ZDCWizardDwarfRoomX::x);
    type.Field("sprites", &ZDCWizardDwarfRoomX::sprites);
    type.Field("currentState", &ZDCWizardDwarfRoomX::currentState);
    type.Field("tapParticle", &ZDCWizardDwarfRoomX::tapParticle);
    type.Field("spawnerGO", &ZDCWizardDwarfRoomX::spawnerGO);
    type.Field("digSound", &ZDCWizardDwarfRoomX::digSound);
    type.Field("chestOpenSound", &ZDCWizardDwarfRoomX::chestOpenSound);
}
template struct Registered<ZDCWizardDwarfRoomX>;
