#include "game/behaviours/tools/ZDEForwardDraggableEvents.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEForwardDraggableEvents::Start() {
    if (!simulationTarget) FillFromCildren(socket);
}

template <class F, class... A> void ZDEForwardDraggableEvents::Forward(F simulate, const A&... arguments) {
    Ref<ZDDraggableObject> draggable = simulationTarget;
    if (!draggable && socket && socket->Count() > 0) draggable = socket->FirstChild();
    if (draggable) simulate(draggable, this, arguments...);
}

void ZDEForwardDraggableEvents::OnPointerUp(Object*, Vec2 position) {
    Forward(ZDDraggableObject::SimulateOnPointerUp, position);
}

void ZDEForwardDraggableEvents::OnPointerDown(Object*, Vec2 position) {
    Forward(ZDDraggableObject::SimulateOnPointerDown, position);
}

void ZDEForwardDraggableEvents::OnPointerHold(Object*, Vec2 position) {
    Forward(ZDDraggableObject::SimulateOnPointerHold, position);
}

void ZDEForwardDraggableEvents::OnPointerDrag(Object*, Vec2 position) {
    Forward(ZDDraggableObject::SimulateOnPointerDrag, position);
}

void ZDEForwardDraggableEvents::OnTapped(Object*, Vec2 position) {
    Forward(ZDDraggableObject::SimulateOnTapped, position);
}

void ZDEForwardDraggableEvents::OnOverSocketUp(Object*, ZDSocket* over) {
    Forward(ZDDraggableObject::SimulateOnOverSocketUp, over);
}

void ZDEForwardDraggableEvents::OnOverSocketRecieve(Object*, ZDSocket* over) {
    Forward(ZDDraggableObject::SimulateOnOverSocketRecieve, over);
}

void ZDEForwardDraggableEvents::OnOverSocketHold(Object*, ZDSocket* over) {
    Forward(ZDDraggableObject::SimulateOnOverSocketHold, over);
}

void ZDEForwardDraggableEvents::OnOverSocketExit(Object*, ZDSocket* over) {
    Forward(ZDDraggableObject::SimulateOnOverSocketExit, over);
}

void ZDEForwardDraggableEvents::OnOverSocketEnter(Object*, ZDSocket* over) {
    Forward(ZDDraggableObject::SimulateOnOverSocketEnter, over);
}

void ZDEForwardDraggableEvents::OnOverSocketDrag(Object*, ZDSocket* over) {
    Forward(ZDDraggableObject::SimulateOnOverSocketDrag, over);
}

void ZDEForwardDraggableEvents::OnRemovedFromSocket(Object*, ZDSocket* over) {
    Forward(ZDDraggableObject::SimulateOnRemovedFromSocket, over);
}

void ZDEForwardDraggableEvents::OnOverHoverUp(Object*, ZDHovering* hover) {
    Forward(ZDDraggableObject::SimulateOnOverHoverUp, hover);
}

void ZDEForwardDraggableEvents::OnOverHoverHold(Object*, ZDHovering* hover) {
    Forward(ZDDraggableObject::SimulateOnOverHoverHold, hover);
}

void ZDEForwardDraggableEvents::OnOverHoverExit(Object*, ZDHovering* hover) {
    Forward(ZDDraggableObject::SimulateOnOverHoverExit, hover);
}

void ZDEForwardDraggableEvents::OnOverHoverEnter(Object*, ZDHovering* hover) {
    Forward(ZDDraggableObject::SimulateOnOverHoverEnter, hover);
}

void ZDEForwardDraggableEvents::OnOverHoverDrag(Object*, ZDHovering* hover) {
    Forward(ZDDraggableObject::SimulateOnOverHoverDrag, hover);
}

void ZDEForwardDraggableEvents::OnGroundDroped(Object*, const Collision& collision) {
    Forward(ZDDraggableObject::SimulateOnGroundDroped, collision);
}

void ZDEForwardDraggableEvents::OnGroundPlaced(Object*, Collider* surface) {
    Forward(ZDDraggableObject::SimulateOnGroundPlaced, surface);
}

void ZDEForwardDraggableEvents::OnAir(Object*) { Forward(ZDDraggableObject::SimulateOnAir); }

void ZDEForwardDraggableEvents::Describe(TypeBuilder<ZDEForwardDraggableEvents>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEForwardDraggableEvents");
    type.Base<ZDInteractive>();
    type.Field("simulationTarget", &ZDEForwardDraggableEvents::simulationTarget);
}
template struct Registered<ZDEForwardDraggableEvents>;
