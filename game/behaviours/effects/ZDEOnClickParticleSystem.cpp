#include "game/behaviours/effects/ZDEOnClickParticleSystem.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDEOnClickParticleSystem::OnTapped(Object*, Vec2 position) { CreateParticleSystem(position, true); }

void ZDEOnClickParticleSystem::OnPointerDown(Object*, Vec2 position) {
    if (Owner().Get<ZDClickableObject>()) CreateParticleSystem(position, true);  // for a draggable it is no tap
}

void ZDEOnClickParticleSystem::PlayParticleSystem(bool callEvent, float posX, float posY) {
    CreateParticleSystem({posX, posY}, callEvent);
}

void ZDEOnClickParticleSystem::CreateParticleSystem(Vec2 position, bool callEvent) {
    if (callEvent) OnPlayParticleSystem.Raise(this);
    Kit::PlaySound(sound);
    if (!ps || !IsAlive()) return;
    SceneObject& copy = Copy(*ps, {position, 0}, setRotationZero ? Vec3{} : ps->Place().WorldAngles(), &Owner());
    SortAboveMe(copy);
    Kit::NeverSave(&copy);
    Ref<ParticleSystem> system = copy.Get<ParticleSystem>();
    if (system) system->Play();
    DestroyCreatedPs(&copy, system ? system->duration : 0);
    OnCreateParticleSystem.Raise(&copy, position);
}

void ZDEOnClickParticleSystem::SortAboveMe(SceneObject& copy) {
    Ref<SortingGroup> own = Owner().Get<SortingGroup>();
    Ref<Sortable> effect = copy.Get<SortingGroup>();
    if (!effect) effect = copy.Get<ParticleRenderer>();
    if (!own || !effect) return;
    effect->sortingLayer = own->sortingLayer;
    effect->sortingOrder = own->sortingOrder + 1;
}

// Not a routine, which would leave the copy behind when the object is deactivated meanwhile.
void ZDEOnClickParticleSystem::DestroyCreatedPs(SceneObject* createdPs, float delay) { DestroyAfter(createdPs, delay); }

void ZDEOnClickParticleSystem::Describe(TypeBuilder<ZDEOnClickParticleSystem>& type) {
    using Self = ZDEOnClickParticleSystem;
    type.Name("Game", "Zandrel.Extensions.ZDEOnClickParticleSystem");
    type.Base<ZDInteractive>();
    type.Event("OnCreateParticleSystem", &Self::OnCreateParticleSystem);
    type.Event("OnPlayParticleSystem", &Self::OnPlayParticleSystem);
    type.Field("sound", &Self::sound);
    type.Field("ps", &Self::ps);
    type.Field("setRotationZero", &Self::setRotationZero);
    type.Method("PlayParticleSystem", &Self::PlayParticleSystem);
}
template struct Registered<ZDEOnClickParticleSystem>;
