#include "game/characters/ZDECharacterController.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDECharacterController::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    const ZDSocketTag* tag = Draggable()->CurrentSocketTag();
    if (!tag || !socket->socketTag.IsEqual(DefaultSocketTags::CharSitArea)) return;
    SetLocalPositionY(tag->offset.y);
    if (legs && seated) legs->sprite = seated;
    if (socket->IsPlayingSoundThisReceive) socket->SortCharacters();  // not those who sat there from the start
}

void ZDECharacterController::OnRemovedFromSocket(Object*, ZDSocket*) {
    if (legs && standing) legs->sprite = standing;
}

void ZDECharacterController::Describe(TypeBuilder<ZDECharacterController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterController");
    type.Base<ZDInteractive>();
    type.Field("legs", &ZDECharacterController::legs);
    type.Field("standing", &ZDECharacterController::standing);
    type.Field("seated", &ZDECharacterController::seated);
}
template struct Registered<ZDECharacterController>;
