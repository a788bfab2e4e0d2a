#include "game/wizard/secrets/ZDCWizardSecretRoomWizardParticleSystem.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Children.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

using StaffLights = ZDCWizardSecretRoomWizardParticleSystem;

void StaffLights::Start() {
    ZDSharing::Instance().onBeforeSave.Add(this, &StaffLights::TakeEffectsBack);
    ZDSharing::Instance().onAfterLoad.Add(this, &StaffLights::LendEffects);
    LendEffects();
}

std::array<StaffLights::Light, 4> StaffLights::Lights() const {
    return {{{blueStaff.Target(), psInstRain},
             {redStaff.Target(), psInstFire},
             {brownStaff.Target(), psInstLeaf},
             {whiteStaff.Target(), psInstSnow}}};
}

Ref<ZDEInstantiateParticleSystem> StaffLights::EffectOf(Object* staff) const {
    for (const Light& light : Lights())
        if (light.staff && light.staff->Get<ZDDraggableObject>().Get() == staff) return light.effect;
    return nullptr;
}

void StaffLights::LendEffects() {
    for (const auto& [staff, effect] : Lights()) {
        Ref<ZDDraggableObject> draggable = staff ? staff->Get<ZDDraggableObject>() : nullptr;
        Ref<SceneObject> tip = draggable ? Kit::ChildAt(*staff, 0) : nullptr;
        if (!tip || !effect) continue;
        draggable->OnOverSocketRecieve.AddOnce(this, &StaffLights::Staff_OnOverSocketRecieve);
        draggable->OnRemovedFromSocket.AddOnce(this, &StaffLights::Staff_OnRemovedFromSocket);
        effect->Place().SetParent(&tip->Place(), Keep::Local);
        effect->Place().SetPosition({});
        StartParticleOnTheBeginning(*staff, *effect);
    }
}

void StaffLights::TakeEffectsBack() {
    for (const Light& light : Lights()) {
        if (!light.effect) continue;
        light.effect->Place().SetParent(&Place(), Keep::Local);
        light.effect->Place().SetPosition({0, 100, 0});
    }
}

void StaffLights::StartParticleOnTheBeginning(const SceneObject& staff, ZDEInstantiateParticleSystem& effect) const {
    Ref<ZDSocket> socket = staff.Above<ZDSocket>();
    if (!Kit::IsHand(socket)) return;
    Kit::PlayEffect(&effect);
    StaffPosition(socket, effect);
}

void StaffLights::Staff_OnOverSocketRecieve(Object* sender, ZDSocket* socket) {
    Ref<ZDEInstantiateParticleSystem> effect = EffectOf(sender);
    if (effect) StaffPosition(socket, *effect);
    Kit::PlayEffect(effect);
}

void StaffLights::Staff_OnRemovedFromSocket(Object* sender, ZDSocket*) { Kit::StopEffect(EffectOf(sender)); }

void StaffLights::StaffPosition(const ZDSocket* socket, ZDEInstantiateParticleSystem& effect) const {
    if (!Kit::IsHand(socket)) return;
    bool isLeft = Kit::IsOfType(socket, "Default\\CharLeftHand");
    effect.Place().SetAngles(isLeft ? particleLocalEulerLeft : particleLocalEulerRight);
    effect.Place().SetPosition(isLeft ? particleLocalPositionLeft : particleLocalPositionRight);
}

void ZDCWizardSecretRoomWizardParticleSystem::Describe(TypeBuilder<ZDCWizardSecretRoomWizardParticleSystem>& type) {
    using Self = ZDCWizardSecretRoomWizardParticleSystem;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretRoomWizardParticleSystem");
    type.Base<Component>();
    type.Field("psInstRain", &Self::psInstRain);
    type.Field("psInstFire", &Self::psInstFire);
    type.Field("psInstLeaf", &Self::psInstLeaf);
    type.Field("psInstSnow", &Self::psInstSnow);
    type.Field("particleLocalPositionLeft", &Self::particleLocalPositionLeft);
    type.Field("particleLocalEulerLeft", &Self::particleLocalEulerLeft);
    type.Field("particleLocalPositionRight", &Self::particleLocalPositionRight);
    type.Field("particleLocalEulerRight", &Self::particleLocalEulerRight);
    type.Field("blueStaff", &Self::blueStaff);
    type.Field("redStaff", &Self::redStaff);
    type.Field("brownStaff", &Self::brownStaff);
    type.Field("whiteStaff", &Self::whiteStaff);
}
template struct Registered<ZDCWizardSecretRoomWizardParticleSystem>;
