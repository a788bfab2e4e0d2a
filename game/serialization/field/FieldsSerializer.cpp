#include "game/serialization/field/FieldsSerializer.h"
#include <algorithm>
#include <stdexcept>
#include <utility>
#include "engine/scene/Asset.h"
#include "game/serialization/field/BoundCallsSerializer.h"

static constexpr size_t EntrySize = 5;  // hash and kind

FieldsSerializer::FieldsSerializer(const engine::Type& type, USerializer& serializer)
    : FieldsSerializer(FieldsOf(type, serializer), serializer.dataTypes) {}

FieldsSerializer::FieldsSerializer(std::vector<Member> list, const DataTypesDatabase& dataTypes)
    : members(std::move(list)), header(1 + EntrySize * members.size()), dataTypes(dataTypes) {
    if (members.size() > 255) throw std::length_error("To many fields!");
    std::stable_sort(members.begin(), members.end(), [](const Member& a, const Member& b) { return a.hash < b.hash; });
    for (size_t i = members.size(); i-- > 0;) {
        Member& member = members[i];
        if (member.plainSize == 0) continue;
        bool goesOn = i + 1 < members.size() && members[i + 1].plainSize > 0;
        member.runSize = member.plainSize + (goesOn ? std::exchange(members[i + 1].runSize, 0) : 0);
    }
    header[0] = static_cast<std::byte>(members.size());
    std::byte* entry = &header[0] + 1;
    for (const Member& member : members) {
        if (member.dataType == 0) throw std::logic_error("Data type is none!");
        std::memcpy(entry, &member.hash, 4);
        entry[4] = static_cast<std::byte>(member.dataType);
        entry += EntrySize;
    }
}

std::vector<FieldsSerializer::Member> FieldsSerializer::FieldsOf(const engine::Type& type, USerializer& serializer) {
    const ISerializationPolicy& policy = *serializer.SerializationPolicy;
    std::vector<Member> list;
    std::vector<std::string> names;
    auto add = [&](const engine::Type& level, const std::string& name, std::shared_ptr<DataSerializer> values,
                   const engine::FieldInfo* field) {
        Member member{engine::FieldInfo::HashOf(name), std::move(values), field};
        names.push_back(level.fullName + "-" + name);
        for (size_t i = 0; i < list.size(); ++i)
            if (list[i].hash == member.hash)
                throw std::logic_error("Field hash collision! " + names[i] + " and " + level.fullName + "- " + name);
        if (field)
            for (const std::string& former : policy.GetAlternateNames(*field))
                member.alternateHashes.push_back(engine::FieldInfo::HashOf(former));
        list.push_back(std::move(member));
    };
    for (const engine::Type* level = &type; level && level != &engine::TypeOf<engine::Asset>(); level = level->base) {
        for (const engine::FieldInfo& field : level->fields) {
            if (!policy.ShouldSerialize(field)) continue;
            if (DataSerializer* values = serializer.TryGetDataSerializer(*field.storage))
                add(*level, field.name, Borrowed(values), &field);
        }
        for (const engine::EventInfo& event : level->events)
            if (auto calls = BoundCallsSerializer::Make(event, serializer))
                add(*level, event.name, std::move(calls), nullptr);
    }
    return list;
}

/// Known sizes need no call.
static void CopyPlain(std::byte* to, const std::byte* from, size_t size) {
    switch (size) {
    case 1: *to = *from; break;
    case 4: std::memcpy(to, from, 4); break;
    case 8: std::memcpy(to, from, 8); break;
    case 12: std::memcpy(to, from, 12); break;
    case 16: std::memcpy(to, from, 16); break;
    default: std::memcpy(to, from, size);
    }
}

void FieldsSerializer::Write(const void* owner, SerializerOutput& output, IReferenceWriter* references) const {
    output.WriteBytes(header.data(), header.size());
    const auto* start = static_cast<const std::byte*>(owner);
    for (auto member = members.begin(); member != members.end();) {
        if (member->runSize) {
            std::byte* to = output.Room(member->runSize);
            for (const std::byte* end = to + member->runSize; to != end; to += member++->plainSize)
                CopyPlain(to, start + member->offset, member->plainSize);
            continue;
        }
        member++->Write(owner, output, references);
    }
}

void FieldsSerializer::Member::Write(const void* owner, SerializerOutput& output, IReferenceWriter* references) const {
    if (!field) serializer->Write(owner, output, references);
    else field->Read(owner, [&](const void* value) { serializer->Write(value, output, references); });
}

void FieldsSerializer::Member::Read(void* owner, SerializerInput& input, IReferenceReader* references) const {
    if (!field) serializer->Read(owner, input, references);
    else field->Write(owner, [&](void* value) { serializer->Read(value, input, references); });
}

void FieldsSerializer::Read(void* owner, SerializerInput& input, IReferenceReader* references) const {
    size_t count = input.ReadByte();
    const std::byte* stored = input.Bytes(EntrySize * count);
    if (count != members.size() || std::memcmp(stored, &header[0] + 1, EntrySize * count) != 0)
        return ReadOther(owner, input, references, stored, count);
    auto* start = static_cast<std::byte*>(owner);
    for (auto member = members.begin(); member != members.end();) {
        if (!member->runSize) {
            member++->Read(owner, input, references);
            continue;
        }
        const std::byte* from = input.Bytes(member->runSize);
        for (const std::byte* end = from + member->runSize; from != end; from += member++->plainSize) {
            if (member->isSwitch) start[member->offset] = std::byte{*from != std::byte{}};
            else CopyPlain(start + member->offset, from, member->plainSize);
        }
    }
}

void FieldsSerializer::ReadOther(void* owner, SerializerInput& input, IReferenceReader* references,
                                 const std::byte* stored, size_t count) const {
    struct Step {
        const Member* member;
        DataType type;
    } steps[255];
    size_t from = 0;  // both lists are sorted
    for (size_t i = 0; i < count; ++i, stored += EntrySize) {
        int32_t hash;
        std::memcpy(&hash, stored, 4);
        auto type = static_cast<DataType>(stored[4]);
        steps[i] = {FindMember(hash, type, from), type};
    }
    for (const Step& step : std::span(steps, count)) {
        if (step.member) step.member->Read(owner, input, references);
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
