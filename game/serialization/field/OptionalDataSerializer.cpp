#include "game/serialization/field/OptionalDataSerializer.h"

void OptionalDataSerializer::Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const {
    if (optional.count(value) > 0)
        optional.At(const_cast<void*>(value), 0,
                    [&](const void* present) { content.Write(present, output, references); });
    else if (IsText()) output.WriteNullString();
    else output.WriteNull();
}

void OptionalDataSerializer::Read(void* value, SerializerInput& input, IReferenceReader* references) const {
    auto start = input.Here();
    bool isNone = IsText() ? input.ReadByte() == 0 : input.ReadInt() == -1;
    optional.resize(value, isNone ? 0 : 1);
    if (isNone) return;
    input.SetPosition(start);
    optional.At(value, 0, [&](void* present) { content.Read(present, input, references); });
}
