#pragma once
#include <memory>
#include "game/serialization/field/DataTypesDatabase.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"

class USerializer;

/// What references to objects mean is decided by whoever writes or reads the stream around them.
struct IReferenceWriter {
    virtual void Write(engine::Object* target, SerializerOutput& output) = 0;

protected:
    ~IReferenceWriter() = default;
};
struct IReferenceReader {
    virtual engine::Object* Read(SerializerInput& input) = 0;
    virtual engine::Object* Owner() const = 0;  // of the values that are being read

protected:
    ~IReferenceReader() = default;
};

/// Writes and reads the values of one type. Without `references` every reference is written as none.
class DataSerializer {
public:
    explicit DataSerializer(DataType dataType) : dataType(dataType) {}
    virtual ~DataSerializer() = default;
    DataType GetDataType() const { return dataType; }
    virtual size_t PlainSize() const { return 0; }  // of values that are stored as they lie in memory; else 0
    virtual void Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const = 0;
    virtual void Read(void* value, SerializerInput& input, IReferenceReader* references) const = 0;

    /// Before the first use. After a failure it can be tried again.
    void RootInitialize(USerializer& serializer);

protected:
    virtual void Initialize(USerializer& serializer) {}

private:
    DataType dataType;
    enum class State : uint8_t { New, Initializing, Ready } state = State::New;
};

/// For one that lives in the cache of its `USerializer`, as all do that are looked up there.
inline std::shared_ptr<DataSerializer> Borrowed(DataSerializer* serializer) {
    return {std::shared_ptr<DataSerializer>(), serializer};
}
