#include "game/behaviours/carrying/ZDEDraggableAutoDestroy.h"
#include <algorithm>
#include <utility>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"

void ZDEDraggableAutoDestroy::Start() {
    if (!Fill(draggable)) return;
    draggable->OnPointerDown.Add(this, &ZDEDraggableAutoDestroy::HandlePickedUp);
    draggable->OnGroundDroped.Add(this, &ZDEDraggableAutoDestroy::HandleDropped);
    draggable->OnGroundPlaced.Add(this, &ZDEDraggableAutoDestroy::HandlePlaced);
    draggable->OnDestroyEvent.Add(this, &ZDEDraggableAutoDestroy::HandleLeavesPlay);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEDraggableAutoDestroy::NoteWait);
    if (isWaiting) GoOnWaiting();
}

void ZDEDraggableAutoDestroy::HandlePickedUp(Object*, Vec2) { StopWaiting(); }
void ZDEDraggableAutoDestroy::HandleLeavesPlay(Object*) { StopWaiting(); }
void ZDEDraggableAutoDestroy::HandleDropped(Object*, const Collision&) { BeginWaiting(); }
void ZDEDraggableAutoDestroy::HandlePlaced(Object*, Collider*) { BeginWaiting(); }

void ZDEDraggableAutoDestroy::BeginWaiting() {
    Ref<ZDShareItem> item = Owner().Get<ZDShareItem>();
    if (!destroyInThisGame && item && item->IsFromThisGame()) return;
    isWaiting = true;
    waited = 0;
    GoOnWaiting();
}

void ZDEDraggableAutoDestroy::GoOnWaiting() {
    since = Clock::Now();
    CallLater(&ZDEDraggableAutoDestroy::DestroyDraggable, std::max(destroyDelay - waited, 0.f));
}

void ZDEDraggableAutoDestroy::NoteWait() {
    if (isWaiting) waited += static_cast<float>(Clock::Now() - std::exchange(since, Clock::Now()));
}

void ZDEDraggableAutoDestroy::StopWaiting() {
    isWaiting = false;
    CancelCalls();
}

void ZDEDraggableAutoDestroy::DestroyDraggable() {
    if (draggable) draggable->LeaveIfUnused();
}

void ZDEDraggableAutoDestroy::Describe(TypeBuilder<ZDEDraggableAutoDestroy>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDraggableAutoDestroy");
    type.Base<ZDBehaviour>();
    type.Field("destroyInThisGame", &ZDEDraggableAutoDestroy::destroyInThisGame);
    type.Field("destroyDelay", &ZDEDraggableAutoDestroy::destroyDelay);
    type.Field("isWaiting", &ZDEDraggableAutoDestroy::isWaiting);
    type.Field("waited", &ZDEDraggableAutoDestroy::waited);
    type.Method("DestroyDraggable", &ZDEDraggableAutoDestroy::DestroyDraggable);
}
template struct Registered<ZDEDraggableAutoDestroy>;
