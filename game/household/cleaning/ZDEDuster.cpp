#include "game/household/cleaning/ZDEDuster.h"
#include <cmath>
#include <numbers>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ISensitive.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/cleaning/ZDEDust.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEDuster::Start() {
    if (auto ipart = Owner().Below<ZDEInstantiateParticleSystem>()) part = ipart->ParticleSystem();
    Draggable()->OnEndResetRotation.Add(this, &ZDEDuster::HandleRotate);
}

void ZDEDuster::HandleRotate(Object*) { Draggable()->Physics()->SupportCollider()->SetOffset(offset); }

void ZDEDuster::ShowHeld(bool held) {
    Kit::Enable(holdSprite, held);
    Kit::Enable(restSprite, !held);
}

void ZDEDuster::OnPointerDown(Object*, Vec2) { ShowHeld(true); }

void ZDEDuster::OnPointerUp(Object*, Vec2) {
    ShowHeld(false);
    HandleRotate(this);
    StopWiggling();
    if (part) part->Stop();
    aud.Stop();
}

void ZDEDuster::OnOverHoverEnter(Object*, ZDHovering* hover) {
    Ref<ZDEDust> dust = hover->Owner().Get<ZDEDust>();
    if (!dust) return;
    if (part) {
        part->Stop();
        part->Play();
    } else {
        part = dust->dustParticle;
    }
    TaggedRoutines::Run(*this, "duster", YWiggle());
    aud.Loop(*this, dustSound);
}

void ZDEDuster::OnOverHoverHold(Object*, ZDHovering* hover) {
    constexpr float wipeSeconds = 1.5f;
    Ref<ZDEDust> dust = hover->Owner().Get<ZDEDust>();
    if (dust && Draggable()->TimeHoverSocket() > wipeSeconds) dust->Dust();
}

void ZDEDuster::OnOverHoverDrag(Object*, ZDHovering* hover) {
    Ref<ZDEDust> dust = hover->Owner().Get<ZDEDust>();
    Transform* tip = holdSprite ? Kit::At(holdSprite->Place().Children(), 0) : nullptr;
    if (dust && dust->dustParticle && tip) dust->dustParticle->Place().SetWorldPosition(tip->WorldPosition());
}

void ZDEDuster::OnOverHoverExit(Object*, ZDHovering* hover) {
    StopWiggling();
    Ref<ZDEDust> dust = hover->Owner().Get<ZDEDust>();
    if (!dust) return;
    if (part && dust->dustParticle) part->Stop();
    aud.Stop();
}

void ZDEDuster::OnOverSocketExit(Object*, ZDSocket* socket) {
    // A socket reports its exit after the patch beside it has reported the entry.
    if (Ref<ISensitive> region = Draggable()->currentSensitive; region && region.Get() != socket) return;
    StopWiggling();
    Ref<ZDEDust> dust = socket->Owner().Get<ZDEDust>();
    if (!dust) return;
    if (part && part == dust->dustParticle) part->Stop();
    aud.Stop();
}

void ZDEDuster::StopWiggling() {
    TaggedRoutines::Stop(*this, "duster");
    Draggable()->Sprites()->SetLocalRotation(0);
    if (holdSprite) holdSprite->Place().SetAngles({});
}

Routine ZDEDuster::YWiggle() {
    constexpr float turn = 2 * std::numbers::pi_v<float>, turnsPerSecond = 2.2f, swing = 16;
    for (float phase = 0; holdSprite;) {
        phase = std::fmod(phase + Clock::FrameTime * turnsPerSecond * turn, turn);
        holdSprite->Place().SetAngles({0, 0, std::abs(std::cos(phase)) * 2 * swing - swing});
        co_await NextFrame();
    }
}

void ZDEDuster::Describe(TypeBuilder<ZDEDuster>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDuster");
    type.Base<ZDInteractive>();
    type.Field("holdSprite", &ZDEDuster::holdSprite);
    type.Field("restSprite", &ZDEDuster::restSprite);
    type.Field("dustSound", &ZDEDuster::dustSound);
    type.Field("offset", &ZDEDuster::offset);
}
template struct Registered<ZDEDuster>;
