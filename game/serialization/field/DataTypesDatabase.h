#pragma once
#include <cstdint>
#include <memory>
#include <vector>
#include "engine/animation/fwd.h"
#include "engine/core/fwd.h"
#include "engine/core/math/Color.h"
#include "engine/core/math/Quaternion.h"
#include "engine/core/math/Vec3.h"
#include "engine/core/math/Vec4.h"
#include "engine/physics/LayerMask.h"

class SerializerInput;

/// The number by which a stored record says what kind of value lies in it. 0 is none.
using DataType = uint8_t;

/// What a reader must know of a kind of value to pass over it.
struct IDataTypeLogic {
    DataType Value = 0;

    virtual ~IDataTypeLogic() = default;
    virtual void Skip(SerializerInput& input) const = 0;
};

template <class T, int Size = sizeof(T)> struct UnmanagedDataTypeLogic : IDataTypeLogic {
    void Skip(SerializerInput& input) const override;
};
using ByteDataTypeLogic = UnmanagedDataTypeLogic<uint8_t>;
using SByteDataTypeLogic = UnmanagedDataTypeLogic<int8_t>;
using CharDataTypeLogic = UnmanagedDataTypeLogic<char16_t>;
using BooleanDataTypeLogic = UnmanagedDataTypeLogic<bool>;
using Int16DataTypeLogic = UnmanagedDataTypeLogic<int16_t>;
using Int32DataTypeLogic = UnmanagedDataTypeLogic<int32_t>;
using Int64DataTypeLogic = UnmanagedDataTypeLogic<int64_t>;
using UInt16DataTypeLogic = UnmanagedDataTypeLogic<uint16_t>;
using UInt32DataTypeLogic = UnmanagedDataTypeLogic<uint32_t>;
using UInt64DataTypeLogic = UnmanagedDataTypeLogic<uint64_t>;
using SingleDataTypeLogic = UnmanagedDataTypeLogic<float>;
using DoubleDataTypeLogic = UnmanagedDataTypeLogic<double>;
using Vector2DataTypeLogic = UnmanagedDataTypeLogic<engine::Vec2>;
using Vector3DataTypeLogic = UnmanagedDataTypeLogic<engine::Vec3>;
using Vector4DataTypeLogic = UnmanagedDataTypeLogic<engine::Vec4>;
using QuaternionDataTypeLogic = UnmanagedDataTypeLogic<engine::Quaternion>;
using ColorDataTypeLogic = UnmanagedDataTypeLogic<engine::Color>;
using Color32DataTypeLogic = UnmanagedDataTypeLogic<engine::Color32>;
using LayerMaskTypeLogic = UnmanagedDataTypeLogic<engine::LayerMask>;
using KeyframeTypeLogic = UnmanagedDataTypeLogic<engine::Keyframe, 25>;
using ObjectReferenceTypeLogic = UnmanagedDataTypeLogic<engine::Object, 4>;

struct StringDataTypeLogic : IDataTypeLogic {
    void Skip(SerializerInput& input) const override;
};

/// Values that begin with their size; -1 stands for none.
struct SizedDataTypeLogic : IDataTypeLogic {
    void Skip(SerializerInput& input) const override;
};
struct ArrayDataTypeLogic : SizedDataTypeLogic {};
struct ObjectDataTypeLogic : SizedDataTypeLogic {};

/// A variable of a state machine: its record and, unless there is none, the number of the object it points at.
struct StateVariableTypeLogic : IDataTypeLogic {
    void Skip(SerializerInput& input) const override;
};
struct FsmObjectTypeLogic : StateVariableTypeLogic {};
struct FsmSceneObjectTypeLogic : StateVariableTypeLogic {};

/// Numbers the kinds of values in the order in which they are registered. The numbers are file format:
/// the .cpp is the one place where they are given, and new kinds only ever join at the end.
class DataTypesDatabase {
public:
    DataTypesDatabase();  // numbers 1 to 15

    static DataTypesDatabase ForComponents();  // built-in types and the engine's values, 16 to 23
    static DataTypesDatabase ForSharing();     // `ForComponents` and references to objects, 24 to 26

    template <class Logic> void Register() { Add(std::make_unique<Logic>()); }

    /// Null when there is none.
    template <class Logic> const Logic* TryGet() const {
        for (const auto& entry : entries)
            if (auto* logic = dynamic_cast<const Logic*>(entry.get())) return logic;
        return nullptr;
    }
    const IDataTypeLogic* GetForType(DataType type) const;

    void SkipData(DataType type, SerializerInput& input) const;

private:
    std::vector<std::unique_ptr<IDataTypeLogic>> entries;  // number 1 first

    void Add(std::unique_ptr<IDataTypeLogic> logic);
};
