#include "game/fairy/store/ZDCFairyIgnoreAnimals.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCFairyIgnoreAnimals::Wake() {
    if (auto socket = Owner().Get<ZDSocket>())
        socket->draggableIgnoreInterogations.Add(this, &ZDCFairyIgnoreAnimals::DraggableInterrogation);
}

bool ZDCFairyIgnoreAnimals::DraggableInterrogation(ZDDraggableObject* dho, Vec2) {
    return dho->Owner().tag == "Animals";
}

void ZDCFairyIgnoreAnimals::Describe(TypeBuilder<ZDCFairyIgnoreAnimals>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyIgnoreAnimals");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCFairyIgnoreAnimals>;
