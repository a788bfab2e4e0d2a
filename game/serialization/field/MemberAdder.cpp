#include "game/serialization/field/MemberAdder.h"
#include <algorithm>
#include <stdexcept>

void FieldArrayWriter::Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const {
    int64_t size = output.BeginSizeTrack();
    int count = _list.count(value);
    output.WriteByte(_elementSerializer.GetDataType());
    output.Write7BitEncodedInt(count);
    for (int i = 0; i < count; ++i)
        _list.At(const_cast<void*>(value), i,
                 [&](const void* element) { _elementSerializer.Write(element, output, references); });
    output.WriteSizeTrack(size);
}

void FieldArrayWriter::Read(void* value, SerializerInput& input, IReferenceReader* references) const {
    _list.resize(value, 0);
    SerializerInput::Place end;
    if (!input.BeginReadSize(end)) return;
    bool isSame = input.ReadByte() == _elementSerializer.GetDataType();
    int count = static_cast<int>(input.ReadCount());
    if (!isSame) _list.resize(value, count);
    for (int i = 0; isSame && i < count; ++i) {
        _list.resize(value, i + 1);
        _list.At(value, i, [&](void* element) { _elementSerializer.Read(element, input, references); });
    }
    input.SetPosition(end);
}

/// An int or an enumeration in fewer bytes.
template <class Stored> class NarrowSerializer : public DataSerializer {
public:
    using DataSerializer::DataSerializer;
    void Write(const void* value, SerializerOutput& output, IReferenceWriter*) const override {
        auto stored = static_cast<Stored>(*static_cast<const int32_t*>(value));
        output.WriteBytes(&stored, sizeof stored);
    }
    void Read(void* value, SerializerInput& input, IReferenceReader*) const override {
        Stored stored;
        input.ReadBytes(&stored, sizeof stored);
        *static_cast<int32_t*>(value) = stored;
    }
};

std::shared_ptr<DataSerializer> MemberAdder::Find(const engine::Storage& type, const char* what) const {
    DataSerializer* values = _serializer.TryGetDataSerializer(type, false);
    if (!values)
        _serializer.Logger->Error(
            _type.fullName + " custom serializer, cannot get serialization methods for " + what + " of type " +
            (type.type ? type.type->fullName : "kind " + std::to_string(static_cast<int>(type.kind))));
    return Borrowed(values);
}

std::shared_ptr<DataSerializer> MemberAdder::FindArray(const engine::Storage& list) const {
    auto elements = Find(*list.element, "element");
    auto* arrays = _serializer.dataTypes.TryGet<ArrayDataTypeLogic>();
    return elements ? std::make_shared<FieldArrayWriter>(list, *elements, arrays->Value) : nullptr;
}

void MemberAdder::AddProperty(int32_t hash, std::string_view name, Width width) {
    const engine::FieldInfo* field = _type.Field(name);
    if (!field)
        return _serializer.Logger->Error(_type.fullName + " custom serializer, cannot get field " + std::string(name));
    std::shared_ptr<DataSerializer> values;
    if (width == Width::Whole || field->storage->kind != engine::Kind::Int32) values = Find(*field->storage, "field");
    else if (width == Width::Byte)
        values = std::make_shared<NarrowSerializer<uint8_t>>(_serializer.dataTypes.TryGet<ByteDataTypeLogic>()->Value);
    else
        values = std::make_shared<NarrowSerializer<int16_t>>(_serializer.dataTypes.TryGet<Int16DataTypeLogic>()->Value);
    if (values) Add({hash, std::move(values), field});
}

void MemberAdder::Add(Member member) {
    if (_members.size() == 255) throw std::length_error("To many fields!");
    auto place = std::lower_bound(_members.begin(), _members.end(), member.hash,
                                  [](const Member& a, int32_t hash) { return a.hash < hash; });
    if (place != _members.end() && place->hash == member.hash) throw std::logic_error("Hash already added!");
    _members.insert(place, std::move(member));
}

FieldsSerializer MemberAdder::Finish() {
    for (Member& member : _members) member.serializer->RootInitialize(_serializer);
    return {_members, _serializer.dataTypes};
}
