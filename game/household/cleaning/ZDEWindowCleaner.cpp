#include "game/household/cleaning/ZDEWindowCleaner.h"
#include <string>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static const ContentName<ZDEWindowCleaner> LeftWindow("windowleft", NameOf::PartOfObject);

void ZDEWindowCleaner::Start() { FillFromCildren(part); }

void ZDEWindowCleaner::OnPointerDown(Object*, Vec2) { NoSpray(); }
void ZDEWindowCleaner::OnOverHoverExit(Object*, ZDHovering*) { NoSpray(); }

void ZDEWindowCleaner::OnPointerUp(Object*, Vec2) {
    if (!Draggable()->HaveASocketParent()) NoSpray();  // a socket has just given it the side that it wants
}

void ZDEWindowCleaner::OnOverHoverEnter(Object*, ZDHovering* hover) {
    const std::string& name = hover->Owner().name;
    if (Kit::NameContains(name, LeftWindow)) Spray(leftSide);
    else if (Kit::NameContains(name, "window") || Kit::NameContains(hover->hoverTag.name, "windowarea"))
        Spray(!leftSide);
}

void ZDEWindowCleaner::OnOverHoverHold(Object*, ZDHovering*) {
    constexpr float Squirt = 0.6f;
    Draggable()->NoteWork(Squirt);
}

void ZDEWindowCleaner::Spray(bool flip) {
    if (flip) Draggable()->Sprites()->SetMirror(FlipDirection::FlipX);
    TaggedRoutines::Run(*this, "spray", YPump());
}

void ZDEWindowCleaner::NoSpray() {
    Draggable()->Sprites()->SetMirror(FlipDirection::None);
    TaggedRoutines::Stop(*this, "spray");
    if (!part || !part->IsPlaying()) return;
    part->Clear();
    part->Stop();
}

Routine ZDEWindowCleaner::YPump() {
    constexpr float speed = 0.15f, pulledAngle = -12;
    for (bool pulls = true;; pulls = !pulls) {
        for (float done = 0; done < 1;) {
            done = Kit::Doubled(done, speed);
            float pull = pulls ? Kit::Clamp01(done) : 1 - Kit::Clamp01(done);
            if (handle) handle->SetAngles({0, 0, pull * pulledAngle});
            co_await NextFrame();
        }
        if (!pulls) continue;
        if (part) part->Play();
        Kit::PlaySound(spraySound);
    }
}

void ZDEWindowCleaner::Describe(TypeBuilder<ZDEWindowCleaner>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWindowCleaner");
    type.Base<ZDInteractive>();
    type.Field("handle", &ZDEWindowCleaner::handle);
    type.Field("spraySound", &ZDEWindowCleaner::spraySound);
    type.Field("leftSide", &ZDEWindowCleaner::leftSide);
    type.Method("Spray", &ZDEWindowCleaner::Spray);
    type.Method("NoSpray", &ZDEWindowCleaner::NoSpray);
}
template struct Registered<ZDEWindowCleaner>;
