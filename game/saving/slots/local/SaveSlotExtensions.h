#pragma once
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonError.h"
#include "game/saving/slots/local/SaveSlot.h"

/// Blocks that hold a described record as JSON.
namespace SaveSlotExtensions {

template <class T> void SetJson(SaveSlot& slot, const std::string& key, const T& value) {
    slot.Set(key, ToBytes(Json::Write(value)), true);
}

/// Throws when the block is damaged.
template <class T> bool TryGetJson(const SaveSlot& slot, const std::string& key, T& value) {
    Bytes bytes;
    bool exists = slot.TryGet(key, bytes);
    value = exists ? Json::Read<T>(ToText(bytes)) : T();
    return exists;
}

/// For those who have to go on: a damaged block is logged and counts as missing.
template <class T> T ReadOr(const SlotBlocks& blocks, const std::string& key, T otherwise) {
    try {
        if (auto block = blocks.find(key); block != blocks.end()) return Json::Read<T>(ToText(block->second));
    } catch (const JsonError& error) {
        Log::Exception("The block " + key + " of a save slot is damaged: " + error.what());
    }
    return otherwise;
}

}
