#include "game/serialization/field/CustomSerializerProvider.h"
#include <stdexcept>
#include "engine/animation/AnimationCurve.h"
#include "engine/core/Date.h"
#include "engine/core/math/Rect.h"
#include "game/serialization/field/ListDataSerializer.h"

/// Values that are stored as they lie in memory.
template <class T, size_t Size> class RawValueSerializer : public DataSerializer {
public:
    using DataSerializer::DataSerializer;
    size_t PlainSize() const override { return Size; }
    void Write(const void* value, SerializerOutput& output, IReferenceWriter*) const override {
        output.WriteBytes(value, Size);
    }
    void Read(void* value, SerializerInput& input, IReferenceReader*) const override {
        if constexpr (std::is_same_v<T, bool>) *static_cast<bool*>(value) = input.ReadByte() != 0;
        else input.ReadBytes(value, Size);
    }
};

class StringSerializer : public DataSerializer {
public:
    using DataSerializer::DataSerializer;
    void Write(const void* value, SerializerOutput& output, IReferenceWriter*) const override {
        output.WriteString(*static_cast<const std::string*>(value));
    }
    void Read(void* value, SerializerInput& input, IReferenceReader*) const override {
        input.ReadString(*static_cast<std::string*>(value));
    }
};

/// Characters are stored in two bytes, however many they have in the program.
class CharSerializer : public DataSerializer {
public:
    using DataSerializer::DataSerializer;
    void Write(const void* value, SerializerOutput& output, IReferenceWriter*) const override {
        output.WriteUInt16(*static_cast<const unsigned char*>(value));
    }
    void Read(void* value, SerializerInput& input, IReferenceReader*) const override {
        *static_cast<char*>(value) = static_cast<char>(input.ReadUInt16());
    }
};

class DateTimeSerializer : public DataSerializer {
public:
    using DataSerializer::DataSerializer;
    void Write(const void* value, SerializerOutput& output, IReferenceWriter*) const override {
        output.WriteInt64(static_cast<const engine::Date*>(value)->ToBinary());
    }
    void Read(void* value, SerializerInput& input, IReferenceReader*) const override {
        *static_cast<engine::Date*>(value) = engine::Date::FromBinary(input.ReadInt64());
    }
};

template <class T, class Logic, size_t Size> void CustomSerializerProvider::AddValue() {
    Add<T>(&MakeValueSerializer<RawValueSerializer<T, Size>, Logic>);
    if constexpr (Size == sizeof(T) && !std::is_same_v<T, bool>)
        Add<std::vector<T>>([](const DataTypesDatabase& dataTypes) -> std::shared_ptr<DataSerializer> {
            auto* elements = dataTypes.TryGet<Logic>();
            auto* lists = dataTypes.TryGet<ArrayDataTypeLogic>();
            return elements && lists ? std::make_shared<RawListSerializer<T>>(lists->Value, elements->Value) : nullptr;
        });
}

CustomSerializerProvider::CustomSerializerProvider() {
    AddValue<bool, BooleanDataTypeLogic>();
    AddValue<uint8_t, ByteDataTypeLogic>();
    AddValue<int8_t, SByteDataTypeLogic>();
    AddValue<char16_t, CharDataTypeLogic>();
    Add<char>(&MakeValueSerializer<CharSerializer, CharDataTypeLogic>);
    AddValue<int16_t, Int16DataTypeLogic>();
    AddValue<int32_t, Int32DataTypeLogic>();
    AddValue<int64_t, Int64DataTypeLogic>();
    AddValue<uint16_t, UInt16DataTypeLogic>();
    AddValue<uint32_t, UInt32DataTypeLogic>();
    AddValue<uint64_t, UInt64DataTypeLogic>();
    AddValue<float, SingleDataTypeLogic>();
    AddValue<double, DoubleDataTypeLogic>();
    Add<std::string>(&MakeValueSerializer<StringSerializer, StringDataTypeLogic>);
    Add<engine::Date>(&MakeValueSerializer<DateTimeSerializer, Int64DataTypeLogic>);

    AddValue<engine::Vec2, Vector2DataTypeLogic>();
    AddValue<engine::Vec3, Vector3DataTypeLogic>();
    AddValue<engine::Vec4, Vector4DataTypeLogic>();
    AddValue<engine::Rect, Vector4DataTypeLogic>();
    AddValue<engine::Quaternion, QuaternionDataTypeLogic>();
    AddValue<engine::Color, ColorDataTypeLogic>();
    AddValue<engine::Color32, Color32DataTypeLogic>();
    AddValue<engine::LayerMask, LayerMaskTypeLogic>();
    AddValue<engine::Keyframe, KeyframeTypeLogic, offsetof(engine::Keyframe, weightedMode) + 1>();
    AddRecords();
}

void CustomSerializerProvider::Add(const engine::Storage& type, Factory factory) {
    if (!factories.Add(&type, factory)) throw std::logic_error("Two custom serializers for one type");
}

std::shared_ptr<DataSerializer> CustomSerializerProvider::TryGet(USerializer& serializer, const engine::Storage& type) {
    Factory* factory = factories.Find(&type);
    return factory ? (*factory)(serializer.dataTypes) : nullptr;
}
