#include "game/wizard/secrets/ZDCWizardSecretRoomWizardParticleSystem.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Children.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

using StaffLights = ZDCWizardSecretRoomWizardParticleSystem;

void StaffLights::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &StaffLights::GiveEffects);
    GiveEffects();
}

std::array<StaffLights::Light, 4> StaffLights::Lights() const {
    return {{{blueStaff.ObjectID, psInstRain},
             {redStaff.ObjectID, psInstFire},
             {brownStaff.ObjectID, psInstLeaf},
             {whiteStaff.ObjectID, psInstSnow}}};
}

Ref<ZDEInstantiateParticleSystem> StaffLights::EffectOn(const SceneObject& staff) {
    Ref<SceneObject> tip = Kit::ChildAt(staff, 0);
    return tip ? tip->Below<ZDEInstantiateParticleSystem>(Inactive::Include) : nullptr;
}

void StaffLights::GiveEffects() {
    for (const auto& thing : ZDUtilities::FindAllComponentsOfType<ZDDraggableObject>(false)) GiveEffect(this, thing);
    for (const auto& spawner : ZDUtilities::FindAllComponentsOfType<ZDClickSpawner>(false))
        spawner->OnDraggableSpawned.AddOnce(this, &StaffLights::GiveEffect);
}

void StaffLights::GiveEffect(Object*, ZDDraggableObject* thing) {
    SceneObject& staff = thing->Owner();
    Ref<SceneObject> tip = Kit::ChildAt(staff, 0);
    for (const auto& [kind, effect] : Lights()) {
        if (kind == 0 || thing->IdentifierID() != kind || !effect || !tip || EffectOn(staff)) continue;
        SceneObject& copy = Copy(effect->Owner(), tip);
        Kit::NeverSave(&copy);
        copy.name = effect->Owner().name;
        copy.Place().SetPosition({});
        thing->OnOverSocketRecieve.AddOnce(this, &StaffLights::Staff_OnOverSocketRecieve);
        thing->OnRemovedFromSocket.AddOnce(this, &StaffLights::Staff_OnRemovedFromSocket);
        StartParticleOnTheBeginning(staff, *EffectOn(staff));
    }
}

void StaffLights::StartParticleOnTheBeginning(const SceneObject& staff, ZDEInstantiateParticleSystem& effect) const {
    Ref<ZDSocket> socket = staff.Above<ZDSocket>();
    if (!Kit::IsHand(socket)) return;
    Kit::PlayEffect(&effect);
    StaffPosition(socket, effect);
}

void StaffLights::Staff_OnOverSocketRecieve(Object* sender, ZDSocket* socket) {
    Ref<ZDEInstantiateParticleSystem> effect = EffectOn(dynamic_cast<Component&>(*sender).Owner());
    if (effect) StaffPosition(socket, *effect);
    Kit::PlayEffect(effect);
}

void StaffLights::Staff_OnRemovedFromSocket(Object* sender, ZDSocket*) {
    Kit::StopEffect(EffectOn(dynamic_cast<Component&>(*sender).Owner()));
}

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
