#pragma once
#include <memory>
#include <string_view>
#include "game/serialization/field/FieldsSerializer.h"
#include "game/serialization/field/USerializer.h"

/// One value of an owner, reached by functions.
template <class T, class M> class PropertyWriter : public DataSerializer {
public:
    using Get = M (*)(const T& owner);
    using Set = void (*)(T& owner, const M& value);

    PropertyWriter(std::shared_ptr<DataSerializer> values, Get get, Set set)
        : DataSerializer(values->GetDataType()), _dataSerializer(std::move(values)), _get(get), _set(set) {}

    void Write(const void* owner, SerializerOutput& output, IReferenceWriter* references) const override {
        M value = _get(*static_cast<const T*>(owner));
        _dataSerializer->Write(&value, output, references);
    }
    void Read(void* owner, SerializerInput& input, IReferenceReader* references) const override {
        M value{};
        _dataSerializer->Read(&value, input, references);
        _set(*static_cast<T*>(owner), value);
    }

protected:
    void Initialize(USerializer& serializer) override { _dataSerializer->RootInitialize(serializer); }

private:
    std::shared_ptr<DataSerializer> _dataSerializer;
    Get _get;
    Set _set;
};

/// A list, its kind of elements before their number and never shortened: not the form that lists have elsewhere.
class FieldArrayWriter : public DataSerializer {
public:
    FieldArrayWriter(const engine::Storage& list, DataSerializer& elements, DataType dataType)
        : DataSerializer(dataType), _list(list), _elementSerializer(elements) {}

    void Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const override;
    void Read(void* value, SerializerInput& input, IReferenceReader* references) const override;

protected:
    void Initialize(USerializer& serializer) override { _elementSerializer.RootInitialize(serializer); }

private:
    const engine::Storage& _list;
    DataSerializer& _elementSerializer;
};

/// Gathers by hand which values of a type are stored, and under which numbers. The numbers are file format.
/// What cannot be stored is logged and left out.
class MemberAdder {
public:
    using Member = FieldsSerializer::Member;

    /// How an int or an enumeration of the program is stored.
    enum class Width { Whole, Byte, Int16 };

    MemberAdder(const engine::Type& owner, USerializer& serializer) : _type(owner), _serializer(serializer) {}

    /// A described field or property.
    void AddProperty(int32_t hash, std::string_view name, Width width = Width::Whole);

    template <class T, class M> void AddField(int32_t hash, M (*get)(const T&), void (*set)(T&, const M&)) {
        if (auto values = Find(engine::StorageOf<M>(), "field"))
            Add({hash, std::make_shared<PropertyWriter<T, M>>(std::move(values), get, set)});
    }
    /// A list in the form of `FieldArrayWriter`.
    template <class T, class M> void AddArrayField(int32_t hash, M (*get)(const T&), void (*set)(T&, const M&)) {
        if (auto values = FindArray(engine::StorageOf<M>()))
            Add({hash, std::make_shared<PropertyWriter<T, M>>(std::move(values), get, set)});
    }

    template <auto Field> void AddField(int32_t hash) { AddField(hash, &GetField<Field>, &SetField<Field>); }
    template <auto Field> void AddArrayField(int32_t hash) { AddArrayField(hash, &GetField<Field>, &SetField<Field>); }

    void Add(Member member);
    const std::vector<Member>& GetMembers() const { return _members; }  // by number
    FieldsSerializer Finish();
    const DataTypesDatabase& DataTypes() const { return _serializer.dataTypes; }

private:
    const engine::Type& _type;
    USerializer& _serializer;
    std::vector<Member> _members;

    template <class> struct Parts;
    template <class T, class M> struct Parts<M T::*> {
        using Owner = T;
        using Value = M;
    };
    template <auto Field, class P = Parts<decltype(Field)>>
    static typename P::Value GetField(const typename P::Owner& owner) {
        return owner.*Field;
    }
    template <auto Field, class P = Parts<decltype(Field)>>
    static void SetField(typename P::Owner& owner, const typename P::Value& value) {
        owner.*Field = value;
    }

    std::shared_ptr<DataSerializer> Find(const engine::Storage& type, const char* what) const;
    std::shared_ptr<DataSerializer> FindArray(const engine::Storage& list) const;
};
