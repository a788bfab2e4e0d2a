#include "game/saving/records/Save.h"
#include <sstream>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "game/saving/records/Utils.h"

namespace Brenvik {

Save::Save() {
    intDictionary.Set("intKey", 0);
    floatDictionary.Set("floatKey", 0);
    stringDictionary.Set("stringKey", "empty");
    boolDictionary.Set("boolKey", false);
}

std::string Save::ToString() const {
    std::ostringstream text;
    text.precision(7);
    for (const auto& [key, value] : intDictionary.entries) text << key << " " << value << "\n";
    for (const auto& [key, value] : floatDictionary.entries) text << key << " " << value << "\n";
    for (const auto& [key, value] : stringDictionary.entries) text << key << " " << value << "\n";
    for (const auto& [key, value] : boolDictionary.entries) text << key << " " << (value ? "True" : "False") << "\n";
    return text.str();
}

void Save::SaveToJson() const {
    std::string path = Files::Join(Files::Persistent(), "test.json");
    Utils::Serialize_New(path, *this);
    Log::Info(path);
}

void Save::BeforeWrite() {
    intDictionary.BeforeWrite();
    floatDictionary.BeforeWrite();
    stringDictionary.BeforeWrite();
    boolDictionary.BeforeWrite();
}

void Save::AfterRead() {
    intDictionary.AfterRead();
    floatDictionary.AfterRead();
    stringDictionary.AfterRead();
    boolDictionary.AfterRead();
}

template <class D> static void DescribeDictionary(TypeBuilder<D>& type, const char* name) {
    type.Name("Game", name);
    type.Field("m_keys", &D::m_keys);
    type.Field("m_values", &D::m_values);
}
void SerializableStringIntDictionary::Describe(TypeBuilder<SerializableStringIntDictionary>& type) {
    DescribeDictionary(type, "SerializableStringIntDictionary");
}
void SerializableStringFloatictionary::Describe(TypeBuilder<SerializableStringFloatictionary>& type) {
    DescribeDictionary(type, "SerializableStringFloatictionary");
}
void SerializableStringStringDictionary::Describe(TypeBuilder<SerializableStringStringDictionary>& type) {
    DescribeDictionary(type, "SerializableStringStringDictionary");
}
void SerializableStringBoolDictionary::Describe(TypeBuilder<SerializableStringBoolDictionary>& type) {
    DescribeDictionary(type, "SerializableStringBoolDictionary");
}

void Save::Describe(TypeBuilder<Save>& type) {
    type.Name("Game", "Brenvik.Save");
    type.Field("intDictionary", &Save::intDictionary);
    type.Field("floatDictionary", &Save::floatDictionary);
    type.Field("stringDictionary", &Save::stringDictionary);
    type.Field("boolDictionary", &Save::boolDictionary);
}

}
template struct Registered<Brenvik::SerializableStringIntDictionary>;
template struct Registered<Brenvik::SerializableStringFloatictionary>;
template struct Registered<Brenvik::SerializableStringStringDictionary>;
template struct Registered<Brenvik::SerializableStringBoolDictionary>;
template struct Registered<Brenvik::Save>;
