#pragma once
#include "engine/core/Type.h"
#include "game/serialization/field/USerializer.h"

/// The calls that designers bound to an event: a restored object must still do what it did.
class BoundCallsSerializer : public DataSerializer {
public:
    /// Null where references to objects cannot be stored.
    static std::shared_ptr<DataSerializer> Make(const engine::EventInfo& event, USerializer& serializer);

    BoundCallsSerializer(const engine::EventInfo& event, const DataSerializer& calls)
        : DataSerializer(calls.GetDataType()), event(event), calls(calls) {}

    void Write(const void* owner, SerializerOutput& output, IReferenceWriter* references) const override;
    void Read(void* owner, SerializerInput& input, IReferenceReader* references) const override;

private:
    const engine::EventInfo& event;
    const DataSerializer& calls;
};
