#include "game/wizard/secrets/ZDCWizardSecretRoomManequinn.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"

constexpr float MannequinParked = 100, MannequinInView = 3.79f;

void ZDCWizardSecretRoomManequinn::Start() {
    for (ZDClickableObject* button : {left, right})
        if (button) button->OnPointerDown.Add(this, &ZDCWizardSecretRoomManequinn::Button_OnPointerDown);
}

void ZDCWizardSecretRoomManequinn::Button_OnPointerDown(Object* sender, Vec2) {
    currentLevel = Kit::Wrapped(currentLevel + (sender == right.Get() ? 1 : -1), Kit::Count(manequins));
    MoveManequinnToHundred();
    MoveCurrentManequinn(currentLevel);
    Kit::PlaySoundAt(*this, spawnSound);
}

void ZDCWizardSecretRoomManequinn::SetupManequinn() {
    MoveManequinnToHundred();
    wasSetup = true;
    MoveCurrentManequinn(currentLevel);
}

void ZDCWizardSecretRoomManequinn::MoveManequinnToHundred() {
    for (const Ref<Transform>& each : manequins)
        if (each) each->SetPosition({each->Position().x, MannequinParked, each->Position().z});
}

void ZDCWizardSecretRoomManequinn::MoveCurrentManequinn(int level) {
    if (Ref<Transform> shown = Kit::At(manequins, level)) shown->SetPosition({shown->Position().x, MannequinInView, 0});
}

void ZDCWizardSecretRoomManequinn::Describe(TypeBuilder<ZDCWizardSecretRoomManequinn>& type) {
    using Self = ZDCWizardSecretRoomManequinn;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretRoomManequinn");
    type.Base<Component>();
    type.Field("left", &Self::left);
    type.Field("right", &Self::right);
    type.Field("currentLevel", &Self::currentLevel);
    type.Field("spawnSound", &Self::spawnSound);
    type.Field("manequins", &Self::manequins);
    type.Field("wasSetup", &Self::wasSetup);
}
template struct Registered<ZDCWizardSecretRoomManequinn>;
