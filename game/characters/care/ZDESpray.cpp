#include "game/characters/care/ZDESpray.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDESpray::Start() {
    if (!Fill(draggable)) return;
    draggable->OnOverHoverHold.Add(this, &ZDESpray::HandleHoverHold);
    draggable->OnOverHoverExit.Add(this, &ZDESpray::HandleHoverExit);
    draggable->OnPointerUp.Add(this, &ZDESpray::HandlePointerUp);
}

void ZDESpray::HandleHoverHold(Object*, ZDHovering* hover) {
    constexpr float Puff = 0.6f;
    if (!hover->hoverTag.IsEqual(DefaultHoverTags::CharMouth)) return;
    draggable->NoteWork(Puff);
    if (std::exchange(wasStarted, true)) return;
    Kit::PlayEffect(particle);
    ac.Loop(*this, spraySound);
}

void ZDESpray::StopSpraying() {
    Kit::StopEffect(particle);
    ac.Stop();
    wasStarted = false;
}

void ZDESpray::Describe(TypeBuilder<ZDESpray>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESpray");
    type.Base<ZDBehaviour>();
    type.Field("spraySound", &ZDESpray::spraySound);
    type.Field("particle", &ZDESpray::particle);
}
template struct Registered<ZDESpray>;
