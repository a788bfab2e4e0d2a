#include "engine/animation/AnimationCurve.h"
#include "engine/core/math/Box.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Assets.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/serialization/field/CustomClassSerializer.h"
#include "game/serialization/field/CustomSerializerProvider.h"

// The engine's small records. The numbers are file format.

using engine::AnimationCurve, engine::Box, engine::Padding, engine::PhysicsMaterial, engine::Ref;

static void CurveMembers(MemberAdder& add) {
    add.AddArrayField<&AnimationCurve::keys>(1);
    add.AddField<&AnimationCurve::preWrapMode>(3);
    add.AddField<&AnimationCurve::postWrapMode>(4);
}

static void BoxMembers(MemberAdder& add) {
    add.AddField<&Box::center>(1);
    add.AddField<&Box::extents>(2);
}

static void PaddingMembers(MemberAdder& add) {
    add.AddField<&Padding::left>(1);
    add.AddField<&Padding::right>(2);
    add.AddField<&Padding::top>(3);
    add.AddField<&Padding::bottom>(4);
}

static void PhysicsMaterialMembers(MemberAdder& add) {
    add.AddField<&PhysicsMaterial::bounciness>(1);
    add.AddField<&PhysicsMaterial::friction>(2);
    add.AddProperty(3, "name");
}

/// Where references cannot be stored, the material itself is.
class PhysicsMaterialSerializer : public DataSerializer {
public:
    explicit PhysicsMaterialSerializer(DataType dataType)
        : DataSerializer(dataType), record(dataType, PhysicsMaterialMembers) {}

    void Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const override {
        const PhysicsMaterial* material = *static_cast<const Ref<PhysicsMaterial>*>(value);
        if (material) record.Write(material, output, references);
        else output.WriteNull();
    }
    void Read(void* value, SerializerInput& input, IReferenceReader* references) const override {
        auto& material = *static_cast<Ref<PhysicsMaterial>*>(value);
        auto start = input.Here();
        if (input.ReadInt() == -1) {
            material = nullptr;
            return;
        }
        input.SetPosition(start);
        if (!material)
            material = static_cast<PhysicsMaterial*>(&engine::Assets::Create(engine::TypeOf<PhysicsMaterial>()));
        record.Read(material.Get(), input, references);
    }

protected:
    void Initialize(USerializer& serializer) override { record.RootInitialize(serializer); }

private:
    CustomClassSerializer<PhysicsMaterial> record;
};

template <class T, auto List>
static std::shared_ptr<DataSerializer> MakeValueRecord(const DataTypesDatabase& dataTypes) {
    return std::make_shared<CustomClassSerializer<T>>(dataTypes.TryGet<ObjectDataTypeLogic>()->Value, List);
}

void CustomSerializerProvider::AddRecords() {
    Add<AnimationCurve>(&MakeValueRecord<AnimationCurve, &CurveMembers>);
    Add<Box>(&MakeValueRecord<Box, &BoxMembers>);
    Add<Padding>(&MakeValueRecord<Padding, &PaddingMembers>);
    Add<Ref<PhysicsMaterial>>([](const DataTypesDatabase& dataTypes) -> std::shared_ptr<DataSerializer> {
        return std::make_shared<PhysicsMaterialSerializer>(dataTypes.TryGet<ObjectDataTypeLogic>()->Value);
    });
}
