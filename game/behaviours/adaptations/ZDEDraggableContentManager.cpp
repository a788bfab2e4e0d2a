#include "game/behaviours/adaptations/ZDEDraggableContentManager.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/kit/Holders.h"

void ZDEDraggableContentManager::Start() {
    draggable = Owner().Get<ZDDraggableObject>();
    if (!draggable) return SetEnabled(false);
    draggable->OnOverSocketRecieve.Add(this, &ZDEDraggableContentManager::OnSocketReceive);
    draggable->OnRemovedFromSocket.Add(this, &ZDEDraggableContentManager::OnRemovedFromSocket);
    OnSocketReceive(nullptr, Kit::SocketOf(*this));
}

void ZDEDraggableContentManager::OnDestroyed() {
    if (character && character->Owner().IsActiveInHierarchy()) ShowHideObjects(true);
}

void ZDEDraggableContentManager::OnSocketReceive(Object*, ZDSocket* socket) {
    if (!Kit::IsOfType(socket, socketTags) || !draggable->HaveASocketParent()) return;
    character = Owner().Above<ZDECharacterController>();
    if (!character) return;
    character->OnBecameInvisible.AddOnce(this, &ZDEDraggableContentManager::OnCharacterMenuEnter);
    character->OnBecameVisible.AddOnce(this, &ZDEDraggableContentManager::OnCharacterMenuExit);
    ShowHideObjects(false);
}

void ZDEDraggableContentManager::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (!character || !Kit::IsOfType(socket, socketTags)) return;
    character->OnBecameInvisible.Remove(this, &ZDEDraggableContentManager::OnCharacterMenuEnter);
    character->OnBecameVisible.Remove(this, &ZDEDraggableContentManager::OnCharacterMenuExit);
    ShowHideObjects(true);
    character = nullptr;
}

void ZDEDraggableContentManager::OnCharacterMenuEnter(Object*) { ShowHideObjects(showHiddenObjectsInMenu); }
void ZDEDraggableContentManager::OnCharacterMenuExit(Object*) { ShowHideObjects(false); }

void ZDEDraggableContentManager::ShowHideObjects(bool show) {
    if (!character) return;
    auto ShowHide = [&](HideTag tag, ZDBehaviour* part) {
        if (part && (hideTags & tag)) part->SetActive(show);
    };
    const CharacterSocketData& body = character->socketData;
    ShowHide(CharacterGloves, body.gloveLeft);
    ShowHide(CharacterGloves, body.gloveRight);
    if (hideTags & CharacterHair) {
        if (show) character->visualData.NormalHair();
        else character->visualData.SafeHair(true);
    }
    ShowHide(CharacterWig, body.wig);
    ShowHide(CharacterHat, body.hat);
    ShowHide(CharacterItems, body.leftHand);
    ShowHide(CharacterItems, body.rightHand);
    ShowHide(CharacterAccessory, body.accesory);
    ShowHide(CharacterGlasses, body.glasses);
    ShowHide(CharacterMask, body.mask);
    ShowHide(CharacterMouth, body.mouth);
}

void Describe(TypeBuilder<ZDEDraggableContentManager::HideTag>& type) {
    using enum ZDEDraggableContentManager::HideTag;
    type.Name("Game", "Zandrel.Extensions.ZDEDraggableContentManager+HideTag");
    type.Choice("CharacterGloves", CharacterGloves);
    type.Choice("CharacterHair", CharacterHair);
    type.Choice("CharacterWig", CharacterWig);
    type.Choice("CharacterHat", CharacterHat);
    type.Choice("CharacterItems", CharacterItems);
    type.Choice("CharacterAccessory", CharacterAccessory);
    type.Choice("CharacterGlasses", CharacterGlasses);
    type.Choice("CharacterMask", CharacterMask);
    type.Choice("CharacterMouth", CharacterMouth);
}
template struct Registered<ZDEDraggableContentManager::HideTag>;

void ZDEDraggableContentManager::Describe(TypeBuilder<ZDEDraggableContentManager>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDraggableContentManager");
    type.Base<Component>();
    type.Field("hideTags", &ZDEDraggableContentManager::hideTags);
    type.Field("socketTags", &ZDEDraggableContentManager::socketTags);
    type.Field("showHiddenObjectsInMenu", &ZDEDraggableContentManager::showHiddenObjectsInMenu);
}
template struct Registered<ZDEDraggableContentManager>;
