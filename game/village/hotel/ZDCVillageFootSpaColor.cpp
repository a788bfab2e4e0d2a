#include "game/village/hotel/ZDCVillageFootSpaColor.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCVillageFootSpaColor::Start() {
    socket = Owner().Get<ZDSocket>();
    if (socket) socket->OnDraggableEnterOverMe.Add(this, &ZDCVillageFootSpaColor::HandleEnter);
}

void ZDCVillageFootSpaColor::HandleEnter(Object*, ZDDraggableObject*, Vec2) { Log::Info("Enter"); }

void ZDCVillageFootSpaColor::Describe(TypeBuilder<ZDCVillageFootSpaColor>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageFootSpaColor");
    type.Base<Component>();
}
template struct Registered<ZDCVillageFootSpaColor>;
