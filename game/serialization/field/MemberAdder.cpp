#include "game/serialization/field/MemberAdder.h"
#include <algorithm>
#include <stdexcept>

void FieldArrayWriter::Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const {
    int64_t size = output.BeginSizeTrack();
    int count = list.count(value);
    output.WriteByte(elements.GetDataType());
    output.Write7BitEncodedInt(count);
    for (int i = 0; i < count; ++i)
        list.At(const_cast<void*>(value), i, [&](const void* element) { elements.Write(element, output, references); });
    output.WriteSizeTrack(size);
}

void FieldArrayWriter::Read(void* value, SerializerInput& input, IReferenceReader* references) const {
    list.resize(value, 0);
    SerializerInput::Place end;
    if (!input.BeginReadSize(end)) return;
    bool isSame = input.ReadByte() == elements.GetDataType();
    int count = static_cast<int>(input.ReadCount());
    if (!isSame) list.resize(value, count);
    for (int i = 0; isSame && i < count; ++i) {
        list.resize(value, i + 1);
        list.At(value, i, [&](void* element) { elements.Read(element, input, references); });
    }
    input.SetPosition(end);
}

/// An int or an enumeration in fewer bytes.
template <class Stored> class NarrowSerializer : public DataSerializer {
public:
    explicit NarrowSerializer(DataType dataType) : dataType(dataType) {}
    DataType GetDataType() const override { return dataType; }
    void Write(const void* value, SerializerOutput& output, IReferenceWriter*) const override {
        auto stored = static_cast<Stored>(*static_cast<const int32_t*>(value));
        output.WriteBytes(&stored, sizeof stored);
    }
    void Read(void* value, SerializerInput& input, IReferenceReader*) const override {
        Stored stored;
        input.ReadBytes(&stored, sizeof stored);
        *static_cast<int32_t*>(value) = stored;
    }

private:
    DataType dataType;
};

std::shared_ptr<DataSerializer> MemberAdder::Find(const engine::Storage& type, const char* what) const {
    DataSerializer* values = serializer.TryGetDataSerializer(type, false);
    if (!values)
        serializer.Logger->Error(
            owner.fullName + " custom serializer, cannot get serialization methods for " + what + " of type " +
            (type.type ? type.type->fullName : "kind " + std::to_string(static_cast<int>(type.kind))));
    return Borrowed(values);
}

std::shared_ptr<DataSerializer> MemberAdder::FindArray(const engine::Storage& list) const {
    auto elements = Find(*list.element, "element");
    auto* arrays = serializer.dataTypes.TryGet<ArrayDataTypeLogic>();
    return elements ? std::make_shared<FieldArrayWriter>(list, *elements, arrays->Value) : nullptr;
}

void MemberAdder::AddProperty(int32_t hash, std::string_view name, Width width) {
    const engine::FieldInfo* field = owner.Field(name);
    if (!field)
        return serializer.Logger->Error(owner.fullName + " custom serializer, cannot get field " + std::string(name));
    std::shared_ptr<DataSerializer> values;
    if (width == Width::Whole || field->storage->kind != engine::Kind::Int32) values = Find(*field->storage, "field");
    else if (width == Width::Byte)
        values = std::make_shared<NarrowSerializer<uint8_t>>(serializer.dataTypes.TryGet<ByteDataTypeLogic>()->Value);
    else values = std::make_shared<NarrowSerializer<int16_t>>(serializer.dataTypes.TryGet<Int16DataTypeLogic>()->Value);
    if (values) Add({hash, std::move(values), field});
}

void MemberAdder::Add(Member member) {
    if (members.size() == 255) throw std::length_error("To many fields!");
    auto place = std::lower_bound(members.begin(), members.end(), member.hash,
                                  [](const Member& a, int32_t hash) { return a.hash < hash; });
    if (place != members.end() && place->hash == member.hash) throw std::logic_error("Hash already added!");
    members.insert(place, std::move(member));
}

FieldsSerializer MemberAdder::Finish() {
    for (Member& member : members) member.serializer->RootInitialize(serializer);
    return {members, serializer.dataTypes};
}
