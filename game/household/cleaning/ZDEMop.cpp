#include "game/household/cleaning/ZDEMop.h"
#include <algorithm>
#include <string>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "game/core/content/GameName.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static const ContentName<ZDEMop> MopSound("MopSound", GameName::GiftSound);

void ZDEMop::Start() {
    if (auto sounds = ZDSoundManager::Instance()) {
        auto entry = std::ranges::find_if(sounds->giftSounds, [&](const auto& each) {
            return each.name.size() == MopSound.size() && Kit::NameContains(each.name, MopSound);
        });
        if (entry != sounds->giftSounds.end()) wetLoop = entry->audio;
    }
    if (particle && particle->ParticleSystem()) particle->ParticleSystem()->color = waterColor;
}

void ZDEMop::PlaySound() { aud.Loop(*this, wetLoop); }
void ZDEMop::StopSound() { aud.Stop(); }

// Without the group the handle is in front of everything, while the drops stay on the floor.
void ZDEMop::SetHeld(bool held) {
    Draggable()->SortingGroup().SetEnabled(!held);
    if (Ref<SpriteRenderer> sprite = Draggable()->Sprites()->MainSprite())
        sprite->sortingLayer =
            ZDDraggableObject::SortingLayerIdentifier(held ? SpriteLayer::S_DRAGGABLE : SpriteLayer::S_INTERACTIVE);
}

void ZDEMop::OnPointerDown(Object*, Vec2) { SetHeld(true); }

void ZDEMop::OnPointerUp(Object*, Vec2) {
    SetHeld(false);
    StopSound();
}

void ZDEMop::OnPointerDrag(Object*, Vec2) {
    if (!particle) return;
    if (!Physics::Ray(particle->WorldPosition(), {}, 0, LayerMask::Of(PhysicsLayer::L_FLOOR)).collider)
        return StopSound();
    if (Ref<ParticleSystem> drops = particle->ParticleSystem()) drops->Emit(1);
    PlaySound();
}

void ZDEMop::Describe(TypeBuilder<ZDEMop>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMop");
    type.Base<ZDInteractive>();
    type.Field("waterColor", &ZDEMop::waterColor);
    type.Field("particle", &ZDEMop::particle);
    type.Method("PlaySound", &ZDEMop::PlaySound);
    type.Method("StopSound", &ZDEMop::StopSound);
}
template struct Registered<ZDEMop>;
