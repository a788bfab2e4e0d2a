#include "game/serialization/field/DataTypesDatabase.h"
#include <stdexcept>
#include "game/serialization/field/SerializerInput.h"

DataTypesDatabase::DataTypesDatabase() {
    Register<ByteDataTypeLogic>();     // 1
    Register<SByteDataTypeLogic>();    // 2
    Register<CharDataTypeLogic>();     // 3
    Register<BooleanDataTypeLogic>();  // 4
    Register<Int16DataTypeLogic>();    // 5
    Register<Int32DataTypeLogic>();    // 6, enumerations too
    Register<Int64DataTypeLogic>();    // 7, dates too
    Register<UInt16DataTypeLogic>();   // 8
    Register<UInt32DataTypeLogic>();   // 9
    Register<UInt64DataTypeLogic>();   // 10
    Register<SingleDataTypeLogic>();   // 11
    Register<DoubleDataTypeLogic>();   // 12
    Register<StringDataTypeLogic>();   // 13
    Register<ArrayDataTypeLogic>();    // 14
    Register<ObjectDataTypeLogic>();   // 15
}

DataTypesDatabase DataTypesDatabase::ForComponents() {
    DataTypesDatabase database;
    database.Register<Vector2DataTypeLogic>();     // 16
    database.Register<Vector3DataTypeLogic>();     // 17
    database.Register<Vector4DataTypeLogic>();     // 18
    database.Register<QuaternionDataTypeLogic>();  // 19
    database.Register<ColorDataTypeLogic>();       // 20
    database.Register<Color32DataTypeLogic>();     // 21
    database.Register<LayerMaskTypeLogic>();       // 22
    database.Register<KeyframeTypeLogic>();        // 23
    return database;
}

DataTypesDatabase DataTypesDatabase::ForSharing() {
    DataTypesDatabase database = ForComponents();
    database.Register<ObjectReferenceTypeLogic>();  // 24
    database.Register<FsmObjectTypeLogic>();        // 25
    database.Register<FsmSceneObjectTypeLogic>();   // 26
    return database;
}

void DataTypesDatabase::Add(std::unique_ptr<IDataTypeLogic> logic) {
    if (entries.size() == 255) throw std::length_error("To many data types!");
    entries.push_back(std::move(logic));
    entries.back()->Value = static_cast<DataType>(entries.size());
}

const IDataTypeLogic* DataTypesDatabase::GetForType(DataType type) const {
    return type == 0 || type > entries.size() ? nullptr : entries[type - 1u].get();
}

void DataTypesDatabase::SkipData(DataType type, SerializerInput& input) const {
    const IDataTypeLogic* logic = GetForType(type);
    if (!logic) throw std::runtime_error("Unknown data type " + std::to_string(type));
    logic->Skip(input);
}

template <class T, int Size> void UnmanagedDataTypeLogic<T, Size>::Skip(SerializerInput& input) const {
    input.Skip(Size);
}

void StringDataTypeLogic::Skip(SerializerInput& input) const {
    auto length = static_cast<uint32_t>(input.Read7BitEncodedInt());
    if (length > 0) input.Skip(2 * (int64_t{length} - 1));
}

static bool SkipSized(SerializerInput& input) {
    SerializerInput::Place end;
    if (!input.BeginReadSize(end)) return false;
    input.SetPosition(end);
    return true;
}

void SizedDataTypeLogic::Skip(SerializerInput& input) const { SkipSized(input); }

void StateVariableTypeLogic::Skip(SerializerInput& input) const {
    if (SkipSized(input)) input.Skip(4);
}
