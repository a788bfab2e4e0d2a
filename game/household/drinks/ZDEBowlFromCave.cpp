#include "game/household/drinks/ZDEBowlFromCave.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"

void ZDEBowlFromCave::OnOverHoverHold(Object*, ZDHovering* hover) {
    bool isOver = hover->hoverTag == mouth.hoverTag || hover->hoverTag == petMouth.hoverTag;
    if (!isOver || !growThis || growThis->Scale().x <= 0) return;
    Draggable()->NoteWork();
    if (!std::exchange(alreadyCalled, true)) StartRoutine(YDrink());
}

void ZDEBowlFromCave::OnPointerUp(Object*, Vec2) { StopDrinking(); }
void ZDEBowlFromCave::OnOverHoverExit(Object*, ZDHovering*) { StopDrinking(); }

void ZDEBowlFromCave::StopDrinking() {
    alreadyCalled = false;
    StopRoutines();
}

Routine ZDEBowlFromCave::YDrink() {
    constexpr int Sip = 10;  // frames
    for (int timer = 0; growThis && growThis->Scale().x > 0; ++timer) {
        if (timer % Sip == 0) ac.Play(*this, drinkingSound);
        if (timer == Sip) Draggable()->NoteUse();
        Vec3 scale = growThis->Scale();
        growThis->SetScale({std::max(0.f, scale.x - 0.02f), std::max(0.f, scale.y - 0.02f), scale.z});
        co_await NextFrame();
    }
    alreadyCalled = false;
}

void ZDEBowlFromCave::Describe(TypeBuilder<ZDEBowlFromCave>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBowlFromCave");
    type.Base<ZDInteractive>();
    type.Field("mouth", &ZDEBowlFromCave::mouth);
    type.Field("petMouth", &ZDEBowlFromCave::petMouth);
    type.Field("growThis", &ZDEBowlFromCave::growThis);
    type.Field("drinkingSound", &ZDEBowlFromCave::drinkingSound);
}
template struct Registered<ZDEBowlFromCave>;
