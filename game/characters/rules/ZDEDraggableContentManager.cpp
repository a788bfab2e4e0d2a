#include "game/characters/rules/ZDEDraggableContentManager.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/rules/DollParts.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/kit/Holders.h"

void ZDEDraggableContentManager::Start() {
    draggable = Owner().Get<ZDDraggableObject>();
    if (!draggable) return SetEnabled(false);
    draggable->OnOverSocketRecieve.Add(this, &ZDEDraggableContentManager::OnSocketReceive);
    draggable->OnRemovedFromSocket.Add(this, &ZDEDraggableContentManager::OnRemovedFromSocket);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEDraggableContentManager::BeforeSave);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDEDraggableContentManager::AfterSave);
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

// The doll may travel without the thing, and nobody there would show its parts again.
void ZDEDraggableContentManager::BeforeSave() {
    isSaving = true;
    ShowHideObjects(true);
}

void ZDEDraggableContentManager::AfterSave() {
    isSaving = false;
    ShowHideObjects(character && character->OwnedByMenu() && showHiddenObjectsInMenu);
}

void ZDEDraggableContentManager::ShowHideObjects(bool show) {
    Ref<ZDECharacterController> doll = character;
    if (!doll || (isSaving && !show)) return;  // a save fetches dolls from the shelf too
    DollParts::Show(*doll, hideTags, show, [&](ZDSocket& part) { part.SetActive(show); });
    if ((hideTags & CharacterMouth) && doll->socketData.mouth) doll->socketData.mouth->SetActive(show);
}

void Describe(TypeBuilder<ZDEDraggableContentManager::HideTag>& type) {
    using enum ZDEDraggableContentManager::HideTag;
    type.Name("Game", "Zandrel.Extensions.ZDEDraggableContentManager+HideTag");
    DollParts::DescribeFlags(type);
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
