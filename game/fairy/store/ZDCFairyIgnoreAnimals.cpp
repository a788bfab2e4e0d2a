#include "game/fairy/store/ZDCFairyIgnoreAnimals.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

static const ContentName<ZDCFairyIgnoreAnimals> AnimalTag("Animals", NameOf::Tag);

void ZDCFairyIgnoreAnimals::Wake() {
    if (Fill(socket)) socket->draggableIgnoreInterogations.Add(this, &ZDCFairyIgnoreAnimals::DraggableInterrogation);
}

bool ZDCFairyIgnoreAnimals::DraggableInterrogation(ZDDraggableObject* dho, Vec2) {
    return dho->Owner().tag == AnimalTag;
}

void ZDCFairyIgnoreAnimals::Describe(TypeBuilder<ZDCFairyIgnoreAnimals>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyIgnoreAnimals");
    type.Base<ZDBehaviour>();
    type.Field("socket", &ZDCFairyIgnoreAnimals::socket);
}
template struct Registered<ZDCFairyIgnoreAnimals>;
