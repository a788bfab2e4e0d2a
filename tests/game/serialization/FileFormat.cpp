#include <gtest/gtest.h>
#include <cstdlib>
#include <map>
#include <sstream>
#include "engine/core/Type.h"
#include "engine/device/Files.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/field/ClassDataSerializer.h"
#include "game/serialization/field/MemberAdder.h"
#include "game/serialization/graph/ComponentMembers.h"

// game/serialization/format.txt is where the names and numbers in saves are reviewed.

static constexpr const char* FormatFile = "game/serialization/format.txt";

/// What a class stores: names of fields and events or numbers of members, each with its kind of value.
using StoredFields = std::map<std::string, int>;

static StoredFields NamesOf(const Type& type, const FieldsSerializer& serializer) {
    std::map<int32_t, std::string> names;
    FieldInfo hashed;
    auto add = [&](const std::string& name) {
        hashed.name = name;
        names[hashed.Hash()] = name;
    };
    for (const Type* level = &type; level; level = level->base) {
        for (const FieldInfo& field : level->fields) add(field.name);
        for (const EventInfo& event : level->events) add(event.name);
    }
    StoredFields fields;
    for (auto& member : serializer.Members()) {
        auto name = names.find(member.hash);
        fields[name != names.end() ? name->second : std::to_string(member.hash)] = member.dataType;
        if (member.field)
            for (const std::string& former : member.field->formerNames) fields[former] = member.dataType;
    }
    return fields;
}

/// By module and full name: components, designers' tables and the records that these consist of.
class Format {
public:
    std::map<std::string, StoredFields> types;

    explicit Format(USerializer& serializer) : serializer(serializer) {
        for (const Type* type : Type::All()) {
            if (!type->create || type->neverSaved) continue;
            if (type->Is(TypeOf<Component>())) {
                MemberAdder members(*type, serializer);
                auto list = ComponentMembers::Find(*type);
                if (list) list(members);
                Add(*type, list ? members.Finish() : FieldsSerializer(*type, serializer));
            } else if (type->Is(TypeOf<Asset>())) {
                Add(*type, FieldsSerializer(*type, serializer));
            }
        }
    }

private:
    USerializer& serializer;

    void Add(const Type& type, const FieldsSerializer& fields) {
        if (type.module != "Game" && type.module != "Engine") return;
        if (!types.emplace(type.module + " " + type.fullName, NamesOf(type, fields)).second) return;
        for (const Type* level = &type; level; level = level->base)
            for (const FieldInfo& field : level->fields) {
                const Storage* storage = field.storage;
                while (storage->element) storage = storage->element;
                if (storage->kind != Kind::Record) continue;
                DataSerializer* values = serializer.TryGetDataSerializer(*storage);
                if (auto* record = dynamic_cast<ClassDataSerializer*>(values)) Add(*storage->type, record->Fields());
                else if (values->PlainSize() == 0)
                    Add(*storage->type, FieldsSerializer(*storage->type, serializer));  // a record and more
            }
    }
};

TEST(FileFormat, NothingThatSavesHoldIsLost) {
    SharingSerializationHelper tools;
    tools.InitializeSerializer();
    const auto known = Format(tools.Serializer()).types;

    std::istringstream file(Files::ReadText(FormatFile));
    std::string line, head;
    while (std::getline(file, line)) {
        if (line.starts_with("#") || line.empty()) {
            head += line + "\n";
            continue;
        }
        std::istringstream words(line);
        std::string module, name, field;
        words >> module >> name;
        auto type = known.find(module + " " + name);
        EXPECT_NE(type, known.end()) << "Saves hold objects of " << name
                                     << ". Keep its module and full name, or take its line out of " << FormatFile;
        while (type != known.end() && words >> field) {
            size_t colon = field.rfind(':');
            auto stored = type->second.find(field.substr(0, colon));
            bool isThere = stored != type->second.end() && std::to_string(stored->second) == field.substr(colon + 1);
            EXPECT_TRUE(isThere) << "Saves hold " << name << "." << field
                                 << ", which has another name or kind now. Give the field its "
                                 << "former name with WasNamed, or take it out of " << FormatFile;
        }
    }
    if (!std::getenv("NOTE_FORMAT")) return;
    std::string text = head;  // before a release: adds what is new
    for (auto& [type, fields] : known) {
        text += type;
        for (auto& [field, kind] : fields) text += " " + field + ":" + std::to_string(kind);
        text += "\n";
    }
    Files::Replace(FormatFile, text);
}
