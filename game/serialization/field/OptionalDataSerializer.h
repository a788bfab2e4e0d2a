#pragma once
#include "engine/core/Storage.h"
#include "game/serialization/field/DataSerializer.h"

class USerializer;

/// Texts, lists and records that may be none, which saves tell apart from empty.
class OptionalDataSerializer : public DataSerializer {
public:
    OptionalDataSerializer(const engine::Storage& optional, DataSerializer& content)
        : DataSerializer(content.GetDataType()), optional(optional), content(content) {}

    void Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const override;
    void Read(void* value, SerializerInput& input, IReferenceReader* references) const override;

protected:
    void Initialize(USerializer& serializer) override { content.RootInitialize(serializer); }

private:
    const engine::Storage& optional;
    DataSerializer& content;

    bool IsText() const { return optional.element->kind == engine::Kind::Text; }
};
