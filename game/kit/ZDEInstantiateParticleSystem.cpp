#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/ParticleScaler.h"

void ZDEInstantiateParticleSystem::SetParticleSystem(engine::ParticleSystem* system) { particleSys = system; }

void ZDEInstantiateParticleSystem::Wake() {
    if (!particleBlueprint) return;
    // In a content file the path of an object wins over a blueprint of that name, and copies would never end.
    if (ZDUtilities::IsChildOf(*this, particleBlueprint->Place()))
        return Kit::ReportSetUp("The effect of " + Owner().name + " contains its own holder", this);
    if (!particleSys) MakeCopy();  // the copy of a live prop has brought its effect along
}

void ZDEInstantiateParticleSystem::OnEnabled() {
    if (particleSys && playOnAwake) particleSys->Play();
}

void ZDEInstantiateParticleSystem::MakeCopy() {
    SceneObject& copy = Copy(*particleBlueprint, &Owner());
    copy.Place().SetPosition({});
    if (zeroRotation) copy.Place().SetAngles({});
    if (Ref<ParticleScaler> scaler = copy.Get<ParticleScaler>()) scaler->Scale(particleScale);
    Kit::NeverSave(&copy);
    if (!copy.Get<ParticleRenderer>()) return;
    particleSys = copy.Get<engine::ParticleSystem>();
    if (!Kit::IsEmptyColor(color)) Tint();
    if (!copy.Get<ZDIdentifier>()) copy.Add<ZDIdentifier>();
}

void ZDEInstantiateParticleSystem::Tint() {
    int number = 0;
    Kit::EachBelow<engine::ParticleSystem>(&Owner(), Inactive::Include, [&](engine::ParticleSystem& system) {
        Color own = Kit::At(childrenColors, number - 1);
        if (number == 0 || applyToChildren) system.color = Kit::IsEmptyColor(own) ? color : own;
        ++number;
    });
}

void ZDEInstantiateParticleSystem::Play() { Kit::PlayEffect(this); }
void ZDEInstantiateParticleSystem::Stop() { Kit::StopEffect(this); }

void ZDEInstantiateParticleSystem::Describe(TypeBuilder<ZDEInstantiateParticleSystem>& type) {
    using Self = ZDEInstantiateParticleSystem;
    type.Name("Game", "Zandrel.Extensions.ZDEInstantiateParticleSystem");
    type.Base<ZDBehaviour>();
    type.Field("particleBlueprint", &Self::particleBlueprint);
    type.Field("particleScale", &Self::particleScale);
    type.Field("playOnAwake", &Self::playOnAwake);
    type.Field("zeroRotation", &Self::zeroRotation);
    type.Field("isPlaying", &Self::isPlaying);
    type.Field("applyToChildren", &Self::applyToChildren);
    type.Field("childrenColors", &Self::childrenColors);
    type.Field("color", &Self::color);
    type.Field("particleSys", &Self::particleSys);
    type.Method("Play", &Self::Play);
    type.Method("Stop", &Self::Stop);
}
template struct Registered<ZDEInstantiateParticleSystem>;
