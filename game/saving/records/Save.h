#pragma once
#include <string>
#include "game/saving/records/SerializableDictionary.h"

namespace Brenvik {

struct SerializableStringIntDictionary : SerializableDictionary<std::string, int32_t> {
    static void Describe(TypeBuilder<SerializableStringIntDictionary>& type);
};
struct SerializableStringFloatictionary : SerializableDictionary<std::string, float> {
    static void Describe(TypeBuilder<SerializableStringFloatictionary>& type);
};
struct SerializableStringStringDictionary : SerializableDictionary<std::string, std::string> {
    static void Describe(TypeBuilder<SerializableStringStringDictionary>& type);
};
struct SerializableStringBoolDictionary : SerializableDictionary<std::string, bool> {
    static void Describe(TypeBuilder<SerializableStringBoolDictionary>& type);
};

/// Named values of four types. A new one holds one entry of each.
struct Save {
    SerializableStringIntDictionary intDictionary;
    SerializableStringFloatictionary floatDictionary;
    SerializableStringStringDictionary stringDictionary;
    SerializableStringBoolDictionary boolDictionary;

    Save();
    std::string ToString() const;  // a line for each entry
    void SaveToJson() const;       // to "test.json" in this game's own folder

    // The text writers know no hooks on plain records, so `Utils` calls these.
    void BeforeWrite();
    void AfterRead();

    static void Describe(TypeBuilder<Save>& type);
};

}
