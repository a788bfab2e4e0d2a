#pragma once
#include <memory>
#include "game/serialization/field/DataTypesDatabase.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"

class USerializer;

/// What references to objects mean is decided by whoever writes or reads the stream around them.
struct IObjectReferences {
    virtual void Write(engine::Object* target, SerializerOutput& output) = 0;
    virtual engine::Object* Read(SerializerInput& input) = 0;

protected:
    ~IObjectReferences() = default;
};

/// Writes and reads the values of one type. Without `references` every reference is written as none.
class DataSerializer {
public:
    virtual ~DataSerializer() = default;
    virtual DataType GetDataType() const = 0;
    virtual void Write(const void* value, SerializerOutput& output, IObjectReferences* references) const = 0;
    virtual void Read(void* value, SerializerInput& input, IObjectReferences* references) const = 0;

    /// Before the first use. After a failure it can be tried again.
    void RootInitialize(USerializer& serializer);

protected:
    virtual void Initialize(USerializer& serializer) {}

private:
    enum class State : uint8_t { New, Initializing, Ready } state = State::New;
};

/// For one that lives in the cache of its `USerializer`, as all do that are looked up there.
inline std::shared_ptr<DataSerializer> Borrowed(DataSerializer* serializer) {
    return {std::shared_ptr<DataSerializer>(), serializer};
}
