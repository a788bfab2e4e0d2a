#include "game/characters/rules/ZDERotateDraggableWithHand.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"

void ZDERotateDraggableWithHand::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!socket->socketTag.IsEqual(DefaultSocketTags::CharRightHand)) return;
    Wearer holder(socket);
    character = holder.character;
    if (character) {
        character->OnStateChanged.AddOnce(this, &ZDERotateDraggableWithHand::OnStateChanged);
        OnStateChanged(character->charState());
    } else if (holder.mannequin && holder.mannequin->outfitState == ClothStateType::Sitting) {
        OnStateChanged(CharState::Sitting);
    }
}

void ZDERotateDraggableWithHand::OnStateChanged(CharState state) {
    if (const ZDSocketTag* tag = Draggable()->CurrentSocketTag())
        SetLocalRotation(tag->rotate - (state == CharState::Sitting ? 67.8f : 0));
}

void ZDERotateDraggableWithHand::OnRemovedFromSocket(Object*, ZDSocket*) {
    if (character) character->OnStateChanged.Remove(this, &ZDERotateDraggableWithHand::OnStateChanged);
    character = nullptr;
}

void ZDERotateDraggableWithHand::Describe(TypeBuilder<ZDERotateDraggableWithHand>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDERotateDraggableWithHand");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDERotateDraggableWithHand>;
