#include "game/saving/statics/TransformSaver.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/serialization/field/USerializer.h"

struct TransformData {
    Vec3 LocalPosition, LocalScale;
    Quaternion LocalRotation;

    static TransformData Of(const Transform& place) { return {place.Position(), place.Scale(), place.Rotation()}; }

    static void Describe(TypeBuilder<TransformData>& type) {
        type.Name("Game", "Zandrel.Custom.TransformSaver+TransformData");
        type.Field("LocalPosition", &TransformData::LocalPosition);
        type.Field("LocalScale", &TransformData::LocalScale);
        type.Field("LocalRotation", &TransformData::LocalRotation);
    }
};
template struct Registered<TransformData>;

void TransformSaver::Save(USerializer& serializer, SerializerOutput& output) {
    if (!serializer.Serialize(output, TransformData::Of(Place())))
        Log::Error("Failed to serialize TransformData!", this);
}

void TransformSaver::Load(USerializer& serializer, SerializerInput& input) {
    TransformData data = TransformData::Of(Place());
    if (!serializer.TryDeserialize(input, data)) return Log::Error("Failed to deserialize TransformData!", this);
    Place().SetPosition(data.LocalPosition);
    Place().SetScale(data.LocalScale);
    Place().SetRotation(data.LocalRotation);
}

void TransformSaver::Describe(TypeBuilder<TransformSaver>& type) {
    type.Name("Game", "Zandrel.Custom.TransformSaver");
    type.Base<StaticSaverBase>();
}
template struct Registered<TransformSaver>;
