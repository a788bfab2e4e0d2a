#include "game/fairy/store/ZDCFairyIgnoreCharacter.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCFairyIgnoreCharacter::Wake() {
    if (Fill(socket)) socket->draggableIgnoreInterogations.Add(&DraggableInterrogation);
}

bool ZDCFairyIgnoreCharacter::DraggableInterrogation(ZDDraggableObject* dho, Vec2) {
    return dho->Owner().Get<ZDECharacterController>();
}

void ZDCFairyIgnoreCharacter::Describe(TypeBuilder<ZDCFairyIgnoreCharacter>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyIgnoreCharacter");
    type.Base<ZDBehaviour>();
    type.Field("socket", &ZDCFairyIgnoreCharacter::socket);
}
template struct Registered<ZDCFairyIgnoreCharacter>;
