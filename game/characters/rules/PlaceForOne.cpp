#include "game/characters/rules/PlaceForOne.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"

void PlaceForOne::Wake() {
    ZDResponse::Wake();
    Socket()->DiscardLastItem = true;
}

void PlaceForOne::OnDiscardObject(Object*, ZDDraggableObject* draggable) {
    if (draggable) StartRoutine(YHopAside(draggable));
}

Routine PlaceForOne::YHopAside(Ref<ZDDraggableObject> doll) {
    constexpr float Aside = 2, UpSpeed = 6, SecondsUp = 0.35f;
    const float inward = WorldPositionX() < ZDCameraBounds::Instance()->Rect().x ? 1 : -1;
    doll->Physics()->SetVelocity({inward * Aside / SecondsUp, UpSpeed});
    co_await Seconds(SecondsUp);
    if (doll && doll->IsFalling()) doll->Physics()->SetVelocity({0, doll->Physics()->Velocity().y});
}

void PlaceForOne::Describe(TypeBuilder<PlaceForOne>& type) {
    type.Name("Game", "PlaceForOne");
    type.Base<ZDResponse>();
}
template struct Registered<PlaceForOne>;
