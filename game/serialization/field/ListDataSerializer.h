#pragma once
#include "engine/core/Storage.h"
#include "game/serialization/field/DataSerializer.h"

class USerializer;

/// Lists of anything: size, number of elements, their kind, the elements. When the kind has changed since,
/// the list keeps its length and its elements are empty.
class ListDataSerializer : public DataSerializer {
public:
    ListDataSerializer(const engine::Storage& list, DataSerializer& elements, DataType dataType)
        : DataSerializer(dataType), list(list), elements(elements) {}

    void Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const override;
    void Read(void* value, SerializerInput& input, IReferenceReader* references) const override;

    static void WriteEmpty(SerializerOutput& output);

protected:
    void Initialize(USerializer& serializer) override;

private:
    const engine::Storage& list;
    DataSerializer& elements;
};

/// Lists whose elements are stored as they lie in memory move in one piece.
template <class T> class RawListSerializer : public DataSerializer {
public:
    RawListSerializer(DataType dataType, DataType elementType) : DataSerializer(dataType), elementType(elementType) {}

    void Write(const void* value, SerializerOutput& output, IReferenceWriter*) const override {
        const auto& list = *static_cast<const std::vector<T>*>(value);
        if (list.empty()) return ListDataSerializer::WriteEmpty(output);
        output.EnsureNext(4 + 5 + 1 + list.size() * sizeof(T));
        int64_t size = output.BeginSizeTrack();
        output.Write7BitEncodedInt(static_cast<int32_t>(list.size()));
        output.WriteByte(elementType);
        output.WriteBytes(list.data(), list.size() * sizeof(T));
        output.WriteSizeTrack(size);
    }

    void Read(void* value, SerializerInput& input, IReferenceReader*) const override {
        auto& list = *static_cast<std::vector<T>*>(value);
        SerializerInput::Place end;
        if (!input.BeginReadSize(end)) return list.clear();
        size_t count = input.ReadCount();
        bool isSame = count > 0 && input.ReadByte() == elementType;
        const std::byte* content = isSame ? input.Bytes(count * sizeof(T)) : nullptr;
        list.resize(count);
        if (isSame) std::memcpy(static_cast<void*>(list.data()), content, count * sizeof(T));
        else if (count > 0) std::memset(static_cast<void*>(list.data()), 0, count * sizeof(T));
        input.SetPosition(end);
    }

private:
    DataType elementType;
};
