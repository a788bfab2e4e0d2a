#include "game/household/laundry/ZDEWashingPowder.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/laundry/ZDEWashingMachineGrandparents.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEWashingPowder::Start() {
    if (!Fill(draggable)) return;
    draggable->OnPointerDown.Add(this, &ZDEWashingPowder::HandlePointerDown);
    draggable->OnPointerDrag.Add(this, &ZDEWashingPowder::HandlePointerDrag);
    draggable->OnPointerUp.Add(this, &ZDEWashingPowder::HandlePointerUp);
    draggable->OnOverSocketHold.Add(this, &ZDEWashingPowder::HandleOverSocketHold);
    draggable->OnOverSocketExit.Add(this, &ZDEWashingPowder::HandleOverSocketExit);
}

void ZDEWashingPowder::HandlePointerDown(Object*, Vec2) { ignore = false; }
void ZDEWashingPowder::HandlePointerDrag(Object*, Vec2) { doIt = true; }

void ZDEWashingPowder::HandlePointerUp(Object*, Vec2) {
    StopRoutines();
    if (isPouring) Pour(false);
}

void ZDEWashingPowder::HandleOverSocketExit(Object*, ZDSocket*) {
    if (!isPouring) return;
    StopRoutines();
    Pour(false);
}

void ZDEWashingPowder::HandleOverSocketHold(Object*, ZDSocket* socket) {
    if (ignore || !socket->HasTag(overSocket.socketTag)) return;
    SetWorldPosition(socket->WorldPosition() + overSocket.offset);
    constexpr float Portion = 0.7f;  // seconds
    if (isPouring) return draggable->NoteWork(Portion);
    if (!doIt) return;
    Transform* parent = socket->Place().Parent();
    Transform* grandparent = parent ? parent->Parent() : nullptr;
    if (!grandparent || !grandparent->Owner().Below<ZDEWashingMachineGrandparents>()) return;
    doIt = false;
    Pour(true);
    draggable->NoteWork(Portion);
}

void ZDEWashingPowder::Pour(bool pours) {
    isPouring = pours;
    SetLocalRotation(pours ? rotateZ : 0);
    Kit::Enable(cap, !(pours && disableCap));
    pours ? Kit::PlayEffect(ps) : Kit::ClearEffect(ps);
    pours ? PlayAudio() : StopAudio();
}

void ZDEWashingPowder::StopFilling() { StartRoutine(YStopFilling()); }

Routine ZDEWashingPowder::YStopFilling() {
    co_await Seconds(duration);
    ignore = true;
    if (draggable) ZDDraggableObject::SimulateOnPointerUp(draggable, this, WorldPosition());
}

void Describe(TypeBuilder<ZDEWashingPowder::item>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWashingPowder+item");
    type.Choice("powder", ZDEWashingPowder::item::powder);
    type.Choice("softener", ZDEWashingPowder::item::softener);
}
template struct Registered<ZDEWashingPowder::item>;

void ZDEWashingPowder::Describe(TypeBuilder<ZDEWashingPowder>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWashingPowder");
    type.Base<ZDBehaviour>();
    type.Field("rotateZ", &ZDEWashingPowder::rotateZ);
    type.Field("cap", &ZDEWashingPowder::cap);
    type.Field("disableCap", &ZDEWashingPowder::disableCap);
    type.Field("overSocket", &ZDEWashingPowder::overSocket);
    type.Field("ps", &ZDEWashingPowder::ps);
    type.Field("duration", &ZDEWashingPowder::duration);
    type.Field("fillSpeed", &ZDEWashingPowder::fillSpeed);
    type.Field("type", &ZDEWashingPowder::type);
    type.Method("StopFilling", &ZDEWashingPowder::StopFilling);
    type.Method("PlayAudio", &ZDEWashingPowder::PlayAudio);
    type.Method("StopAudio", &ZDEWashingPowder::StopAudio);
}
template struct Registered<ZDEWashingPowder>;
