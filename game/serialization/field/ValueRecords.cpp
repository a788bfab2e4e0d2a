#include "engine/animation/AnimationCurve.h"
#include "engine/core/Box.h"
#include "engine/ui/LayoutGroup.h"
#include "game/serialization/field/CustomClassSerializer.h"
#include "game/serialization/field/CustomSerializerProvider.h"

// The engine's small records. The numbers are file format.

using engine::AnimationCurve, engine::Box, engine::Padding;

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

template <class T, auto List> static std::shared_ptr<DataSerializer> MakeValueRecord(const DataTypesDatabase& dataTypes) {
    return std::make_shared<CustomClassSerializer<T>>(dataTypes.TryGet<ObjectDataTypeLogic>()->Value, List);
}

void CustomSerializerProvider::AddRecords() {
    Add<AnimationCurve>(&MakeValueRecord<AnimationCurve, &CurveMembers>);
    Add<Box>(&MakeValueRecord<Box, &BoxMembers>);
    Add<Padding>(&MakeValueRecord<Padding, &PaddingMembers>);
}
