#include "game/serialization/field/ListDataSerializer.h"
#include <algorithm>
#include "game/serialization/field/USerializer.h"

void ListDataSerializer::Initialize(USerializer& serializer) {
    elements.RootInitialize(serializer);
    if (elements.GetDataType() == 0) serializer.Logger->Error("Element data type is none, something went wrong!");
}

void ListDataSerializer::WriteEmpty(SerializerOutput& output) {
    output.WriteInt(1);
    output.WriteByte(0);
}

void ListDataSerializer::Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const {
    int count = list.count(value);
    if (count == 0) return WriteEmpty(output);
    int64_t size = output.BeginSizeTrack();
    output.Write7BitEncodedInt(count);
    output.WriteByte(elements.GetDataType());
    for (int i = 0; i < count; ++i)
        list.At(const_cast<void*>(value), i, [&](const void* element) { elements.Write(element, output, references); });
    output.WriteSizeTrack(size);
}

void ListDataSerializer::Read(void* value, SerializerInput& input, IReferenceReader* references) const {
    SerializerInput::Place end;
    if (!input.BeginReadSize(end)) return list.resize(value, 0);
    int count = static_cast<int>(input.ReadCount());
    if (count == 0 || input.ReadByte() != elements.GetDataType()) {
        list.resize(value, 0);
        list.resize(value, count);
    } else {
        int size = std::min(count, list.count(value));
        list.resize(value, size);
        int64_t start = input.StreamPosition();
        for (int i = 0; i < count; ++i) {
            if (i == size) {  // as many more as the rest can hold, if they are like those before
                int64_t each = i > 0 ? std::max<int64_t>(1, (input.StreamPosition() - start) / i) : input.Left() + 1;
                size = static_cast<int>(std::min<int64_t>(count, i + 1 + input.Left() / each));
                list.resize(value, size);
            }
            list.At(value, i, [&](void* element) { elements.Read(element, input, references); });
        }
    }
    input.SetPosition(end);
}
