#pragma once
#include <memory>
#include <vector>
#include "engine/core/Type.h"
#include "game/serialization/field/DataSerializer.h"

class USerializer;

/// The inside of a record: which fields follow, by hash and kind of value, then their values. A reader
/// matches them with the fields there are today, passes over the others and leaves missing ones alone.
class FieldsSerializer {
public:
    struct Member {
        int32_t hash;  // of the name, or a number given by hand
        std::shared_ptr<DataSerializer> serializer;
        const engine::FieldInfo* field = nullptr;  // none: the serializer gets the owner and finds the value itself
        std::vector<int32_t> alternateHashes{};    // of former names
        DataType dataType = serializer->GetDataType();
        // Values that are stored as they lie in memory are copied without a call, neighbours in one go.
        uint32_t plainSize = field && field->Offset() >= 0 ? static_cast<uint32_t>(serializer->PlainSize()) : 0;
        uint32_t runSize = 0;  // of this one and all such that follow; of the first of them only
        uint32_t offset = field ? static_cast<uint32_t>(field->Offset()) : 0;
        bool isSwitch = field && field->storage->kind == engine::Kind::Bool;  // must never hold more than 0 or 1

        void Write(const void* owner, SerializerOutput& output, IReferenceWriter* references) const;
        void Read(void* owner, SerializerInput& input, IReferenceReader* references) const;
    };

    /// All described fields that can be serialized and the calls bound to events, those of the bases too.
    /// Without the name of an asset, which stands before its fields.
    FieldsSerializer(const engine::Type& type, USerializer& serializer);
    FieldsSerializer(std::vector<Member> members, const DataTypesDatabase& dataTypes);

    void Write(const void* owner, SerializerOutput& output, IReferenceWriter* references) const;
    void Read(void* owner, SerializerInput& input, IReferenceReader* references) const;

    const std::vector<Member>& Members() const { return members; }

private:
    std::vector<Member> members;  // by hash
    std::vector<std::byte> header;
    const DataTypesDatabase& dataTypes;

    static std::vector<Member> FieldsOf(const engine::Type& type, USerializer& serializer);
    void ReadOther(void* owner, SerializerInput& input, IReferenceReader* references, const std::byte* stored,
                   size_t count) const;
    const Member* FindMember(int32_t hash, DataType type, size_t& from) const;
};
