#include "game/characters/rules/ZDESocketContentManager.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/kit/Holders.h"
#include "game/saving/ZDSharing.h"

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

bool ZDESocketContentManager::Hides(HideTag part) const {
    return static_cast<int32_t>(hideTags) & static_cast<int32_t>(part);
}

void ZDESocketContentManager::ShowHideObjects(bool show) {
    using enum HideTag;
    Ref<ZDECharacterController> doll = character;
    if (!doll) return;
    auto apply = [&](HideTag part, ZDSocket* target) {
        if (Hides(part)) ShowHide(target, show);
    };
    const CharacterSocketData& body = doll->socketData;
    apply(CharacterGloves, body.gloveLeft);
    apply(CharacterGloves, body.gloveRight);
    if (Hides(CharacterHair)) show ? doll->visualData.NormalHair() : doll->visualData.SafeHair(true);
    apply(CharacterWig, body.wig);
    apply(CharacterHat, body.hat);
    apply(CharacterItems, body.leftHand);
    apply(CharacterItems, body.rightHand);
    apply(CharacterAccessory, body.accesory);
    apply(CharacterGlasses, body.glasses);
    apply(CharacterMask, body.mask);
    apply(CharacterShoes, body.shoes);
    // Or full hair and wig would stick out through a hat.
    if (show && (Hides(CharacterHair) || Hides(CharacterWig))) doll->SortHatMaskAndWig(nullptr, nullptr, nullptr);
}

void ZDESocketContentManager::ShowHide(ZDSocket* target, bool show) {
    if (!target) return;
    if (discard) target->DiscardAll();
    target->SetActive(show);
}

void Describe(TypeBuilder<ZDESocketContentManager::HideTag>& type) {
    using enum ZDESocketContentManager::HideTag;
    type.Name("Game", "Zandrel.Extensions.ZDESocketContentManager+HideTag");
    type.Choice("CharacterGloves", CharacterGloves);
    type.Choice("CharacterHair", CharacterHair);
    type.Choice("CharacterWig", CharacterWig);
    type.Choice("CharacterHat", CharacterHat);
    type.Choice("CharacterItems", CharacterItems);
    type.Choice("CharacterAccessory", CharacterAccessory);
    type.Choice("CharacterGlasses", CharacterGlasses);
    type.Choice("CharacterMask", CharacterMask);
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
