#pragma once
#include <optional>
#include "game/serialization/field/FieldsSerializer.h"

class USerializer;

/// Records: their size, then their fields. An object that is saved field by field is written the same way.
class ClassDataSerializer : public DataSerializer {
public:
    ClassDataSerializer(const engine::Type& type, DataType dataType) : DataSerializer(dataType), type(type) {}

    void Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const override;
    void Read(void* value, SerializerInput& input, IReferenceReader* references) const override;

    const FieldsSerializer& Fields() const { return fields.value(); }
    virtual bool IsListedByHand() const { return false; }

protected:
    void Initialize(USerializer& serializer) override;
    virtual FieldsSerializer MakeFields(USerializer& serializer) { return {type, serializer}; }

private:
    class Open;  // a record that is being written or read

    const engine::Type& type;
    std::optional<FieldsSerializer> fields;
    bool containsItself = false;  // through a list: only then records are counted
    mutable int openRecords = 0;
};
