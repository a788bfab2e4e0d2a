#include "game/behaviours/layouts/SideBySide.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sockets/ZDSocket.h"

void SideBySide::Start() {
    if (Fill(socket)) socket->OnReceivedObject.Add(this, &SideBySide::MakeRoom);
}

void SideBySide::MakeRoom(Object*, ZDDraggableObject* thing) {
    if (socket->isRestoring || !socket->Holds(thing)) return;
    socket->UpdateSorting();  // the newcomer lies in front
    thing->SetWorldPositionX(thing->WorldPositionX() + RollingAside::WayFor(*thing).value_or(0));
}

void SideBySide::Describe(TypeBuilder<SideBySide>& type) {
    type.Name("Game", "SideBySide");
    type.Base<ZDBehaviour>();
}
template struct Registered<SideBySide>;
