#include "game/fairy/teen/ZDCFairyTeenBeds.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCFairyTeenBeds::Wake() {
    if (socket) socket->draggableIgnoreInterogations.Add(this, &ZDCFairyTeenBeds::Socket_DraggableIgnoreInterogations);
}

bool ZDCFairyTeenBeds::Socket_DraggableIgnoreInterogations(ZDDraggableObject* dho, Vec2) {
    Ref<ZDECharacterController> doll = dho->Owner().Get<ZDECharacterController>();
    return doll && doll->bodyType == CharacterBodyType::Adult;
}

void ZDCFairyTeenBeds::Describe(TypeBuilder<ZDCFairyTeenBeds>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTeenBeds");
    type.Base<BlanketBed>();
}
template struct Registered<ZDCFairyTeenBeds>;
