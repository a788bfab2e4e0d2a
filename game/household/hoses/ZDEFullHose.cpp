#include "game/household/hoses/ZDEFullHose.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEFullHose::Start() {
    if (!ps) ps = Owner().Below<ParticleSystem>(Inactive::Include);
}

void ZDEFullHose::OnPointerDown(Object*, Vec2) {
    if (ps) ps->Play();
}

void ZDEFullHose::OnPointerHold(Object*, Vec2) {
    if (!minPoints || !maxPoints) return;
    Vec3 low = minPoints->WorldPosition(), high = maxPoints->WorldPosition();
    SetWorldPosition(
        {std::max(low.x, std::min(WorldPositionX(), high.x)), std::max(low.y, std::min(WorldPositionY(), high.y))});
}

void ZDEFullHose::OnPointerUp(Object*, Vec2) {
    Ref<Component> place = hoseSocket.GetTarget<Component>();
    Ref<ZDSocket> holder = place ? place->Owner().Get<ZDSocket>() : nullptr;
    if (holder && !Draggable()->HaveASocketParent()) holder->Receive(Draggable(), &hoseSocketTag);
}

void ZDEFullHose::Describe(TypeBuilder<ZDEFullHose>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFullHose");
    type.Base<ZDInteractive>();
    type.Field("maxPoints", &ZDEFullHose::maxPoints);
    type.Field("minPoints", &ZDEFullHose::minPoints);
    type.Field("hoseSocketTag", &ZDEFullHose::hoseSocketTag);
    type.Field("ps", &ZDEFullHose::ps);
    type.Field("hoseSocket", &ZDEFullHose::hoseSocket);
}
template struct Registered<ZDEFullHose>;
