#include "game/menus/gifts/UnlockedGiftsSaver.h"
#include <map>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonValue.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Lists.h"
#include "game/menus/gifts/ZDGiftItem.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotVar.h"

void UnlockedGiftsSaver::Start() {
    _saveSlot = _saveSlotVar->Value();
    if (!_saveSlot) return;  // a location that was started by itself, without the way in through the home
    ZDGiftItem::GlobalGiftUnlocked.Add(this, &UnlockedGiftsSaver::NoteGift);
    ZDSharing::Instance().onAfterLoad.Add(this, &UnlockedGiftsSaver::RestoreGifts);
}

std::vector<int32_t> UnlockedGiftsSaver::LoadState() const {
    std::vector<int32_t> given;
    Bytes stored;
    try {
        if (!_saveSlot->TryGet(_saveKey, stored)) return given;
        JsonValue value = Json::Read<JsonValue>(ToText(stored));
        if (auto* list = value.As<JsonValue::List>())
            for (const JsonValue& element : *list)
                if (auto* number = element.As<int64_t>(); number && !Kit::Contains(given, *number))
                    given.push_back(static_cast<int32_t>(*number));
    } catch (const std::exception& error) {
        Log::Warning("The slot's " + _saveKey + " cannot be read: " + error.what(), this);
    }
    return given;
}

void UnlockedGiftsSaver::NoteGift(ZDGiftItem* gift) {
    Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(*gift);
    if (!identifier) return;
    std::vector<int32_t> given = LoadState();
    if (!Kit::Contains(given, identifier->ID)) given.push_back(identifier->ID);
    _saveSlot->Keep(_saveKey, ToBytes(Json::Write(given)));
}

void UnlockedGiftsSaver::RestoreGifts() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &UnlockedGiftsSaver::RestoreGifts);
    std::map<int32_t, Ref<ZDGiftItem>> hidden;
    for (const auto& gift : ZDGiftItem::GetAllEnabledGifts())
        if (auto identifier = gift->Owner().Get<ZDIdentifier>()) hidden[identifier->ID] = gift;
    for (int32_t number : LoadState()) {
        Ref<ZDGiftItem> gift = hidden[number];
        if (!gift) continue;
        Log::Info("Unlock " + gift->Text());
        gift->InstantUnlock();
    }
}

void UnlockedGiftsSaver::Describe(TypeBuilder<UnlockedGiftsSaver>& type) {
    type.Name("Game", "UnlockedGiftsSaver");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_saveSlotVar", &UnlockedGiftsSaver::_saveSlotVar);
    type.Field("_saveKey", &UnlockedGiftsSaver::_saveKey);
}
template struct Registered<UnlockedGiftsSaver>;
