#include "game/serialization/field/FieldsSerializer.h"
#include <algorithm>
#include <stdexcept>
#include "game/serialization/field/USerializer.h"

static constexpr size_t EntrySize = 5;         // hash and kind

FieldsSerializer::FieldsSerializer(const engine::Type& type, USerializer& serializer)
    : FieldsSerializer(FieldsOf(type, serializer), serializer.dataTypes) {}

FieldsSerializer::FieldsSerializer(std::vector<Member> list, const DataTypesDatabase& dataTypes)
    : members(std::move(list)), header(1 + EntrySize * members.size()), dataTypes(dataTypes) {
    if (members.size() > 255) throw std::length_error("To many fields!");
    std::stable_sort(members.begin(), members.end(), [](const Member& a, const Member& b) { return a.hash < b.hash; });
    header[0] = static_cast<std::byte>(members.size());
    std::byte* entry = &header[0] + 1;
    for (const Member& member : members) {
        if (member.dataType == 0) throw std::logic_error("Data type is none!");
        std::memcpy(entry, &member.hash, 4);
        entry[4] = static_cast<std::byte>(member.dataType);
        entry += EntrySize;
    }
}

static std::string FieldText(const engine::FieldInfo& field) {
    return field.declaredIn->fullName + "-" + field.name;
}

std::vector<FieldsSerializer::Member> FieldsSerializer::FieldsOf(const engine::Type& type, USerializer& serializer) {
    std::vector<Member> list;
    for (const engine::Type* level = &type; level; level = level->base) {
        for (const engine::FieldInfo& field : level->fields) {
            auto values = Borrowed(serializer.TryGetDataSerializer(*field.storage));
            if (!values) continue;
            Member member{field.Hash(), values, &field};
            auto same = std::find_if(list.begin(), list.end(), [&](const Member& other) { return other.hash == member.hash; });
            if (same != list.end())
                throw std::logic_error("Field hash collision! " + FieldText(*same->field) + " and " + FieldText(field));
            for (const std::string& name : field.formerNames) {
                engine::FieldInfo former;
                former.name = name;
                member.alternateHashes.push_back(former.Hash());
            }
            list.push_back(std::move(member));
        }
    }
    return list;
}

void FieldsSerializer::Write(const void* owner, SerializerOutput& output, IObjectReferences* references) const {
    output.WriteBytes(header.data(), header.size());
    for (const Member& member : members) {
        if (!member.field) member.serializer->Write(owner, output, references);
        else member.field->Read(owner, [&](const void* value) { member.serializer->Write(value, output, references); });
    }
}

static void ReadMember(const FieldsSerializer::Member& member, void* owner, SerializerInput& input, IObjectReferences* references) {
    if (!member.field) member.serializer->Read(owner, input, references);
    else member.field->Write(owner, [&](void* value) { member.serializer->Read(value, input, references); });
}

void FieldsSerializer::Read(void* owner, SerializerInput& input, IObjectReferences* references) const {
    size_t count = input.ReadByte();
    const std::byte* stored = input.Bytes(EntrySize * count);
    if (count != members.size() || std::memcmp(stored, &header[0] + 1, EntrySize * count) != 0)
        return ReadOther(owner, input, references, stored, count);
    for (const Member& member : members) ReadMember(member, owner, input, references);
}

void FieldsSerializer::ReadOther(void* owner, SerializerInput& input, IObjectReferences* references,
                                 const std::byte* stored, size_t count) const {
    struct Step { const Member* member; DataType type; } steps[255];
    size_t from = 0;                           // both lists are sorted
    for (size_t i = 0; i < count; ++i, stored += EntrySize) {
        int32_t hash;
        std::memcpy(&hash, stored, 4);
        auto type = static_cast<DataType>(stored[4]);
        steps[i] = {FindMember(hash, type, from), type};
    }
    for (const Step& step : std::span(steps, count)) {
        if (step.member) ReadMember(*step.member, owner, input, references);
        else dataTypes.SkipData(step.type, input);
    }
}

const FieldsSerializer::Member* FieldsSerializer::FindMember(int32_t hash, DataType type, size_t& from) const {
    auto found = std::find_if(members.begin() + static_cast<ptrdiff_t>(from), members.end(),
                              [&](const Member& member) { return member.hash == hash; });
    if (found != members.end()) {
        from = static_cast<size_t>(found - members.begin()) + 1;
        if (found->dataType == type) return &*found;
    }
    for (const Member& member : members) {
        const auto& former = member.alternateHashes;
        if (member.dataType == type && std::find(former.begin(), former.end(), hash) != former.end()) return &member;
    }
    return nullptr;
}
