#include "game/characters/rules/ZDESocketContentManager.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/rules/DollParts.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Holders.h"

void ZDESocketContentManager::Start() {
    if (!Fill(socket)) return SetEnabled(false);
    socket->OnReceivedObject.Add(this, &ZDESocketContentManager::OnSocketReceive);
    socket->OnRemovedObject.Add(this, &ZDESocketContentManager::OnSocketRemove);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDESocketContentManager::BeforeSave);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDESocketContentManager::AfterSave);
}

void ZDESocketContentManager::OnSocketReceive(Object* sender, ZDDraggableObject* draggable) {
    Ref<ZDECharacterController> doll = draggable->Owner().Get<ZDECharacterController>();
    if (!doll) return;
    OnSocketRemove(sender, nullptr);  // only one is remembered, and the one before must not stay hidden
    character = doll;
    character->OnBecameInvisible.Add(this, &ZDESocketContentManager::OnCharacterMenuEnter);
    character->OnBecameVisible.Add(this, &ZDESocketContentManager::OnCharacterMenuExit);
    ShowHideObjects(false);
}

void ZDESocketContentManager::OnSocketRemove(Object*, ZDDraggableObject*) {
    if (!character) return;
    character->OnBecameInvisible.Remove(this, &ZDESocketContentManager::OnCharacterMenuEnter);
    character->OnBecameVisible.Remove(this, &ZDESocketContentManager::OnCharacterMenuExit);
    ShowHideObjects(true);
    character = nullptr;
}

void ZDESocketContentManager::OnCharacterMenuEnter(Object*) {
    if (!discard) ShowHideObjects(true);
}

// A save fetches dolls from the shelf too.
void ZDESocketContentManager::OnCharacterMenuExit(Object*) {
    if (character && !isSaving && Kit::SocketOf(*character) == socket) ShowHideObjects(false);
}

void ZDESocketContentManager::BeforeSave() {
    isSaving = true;
    ShowHideObjects(true);
}

void ZDESocketContentManager::AfterSave() {
    isSaving = false;
    ShowHideObjects(false);
}

void ZDESocketContentManager::ShowHideObjects(bool show) {
    Ref<ZDECharacterController> doll = character;
    if (!doll) return;
    keptFree.clear();
    const auto flags = static_cast<int32_t>(hideTags);
    DollParts::Show(*doll, flags, show, [&](ZDSocket& part) { ShowHide(&part, show); });
    if (flags & static_cast<int32_t>(HideTag::CharacterShoes)) ShowHide(doll->socketData.shoes, show);
}

void ZDESocketContentManager::ShowHide(ZDSocket* target, bool show) {
    if (!target) return;
    if (discard) target->DiscardThings();
    keptFree.push_back(target->KeepFree(!show));
    target->SetActive(!keptFree.back().shut);
}

void Describe(TypeBuilder<ZDESocketContentManager::HideTag>& type) {
    using enum ZDESocketContentManager::HideTag;
    type.Name("Game", "Zandrel.Extensions.ZDESocketContentManager+HideTag");
    DollParts::DescribeFlags(type);
    type.Choice("CharacterShoes", CharacterShoes);
}
template struct Registered<ZDESocketContentManager::HideTag>;

void ZDESocketContentManager::Describe(TypeBuilder<ZDESocketContentManager>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESocketContentManager");
    type.Base<ZDBehaviour>();
    type.Field("hideTags", &ZDESocketContentManager::hideTags);
    type.Field("discard", &ZDESocketContentManager::discard);
    type.Method("ShowHideObjects", &ZDESocketContentManager::ShowHideObjects);
}
template struct Registered<ZDESocketContentManager>;
