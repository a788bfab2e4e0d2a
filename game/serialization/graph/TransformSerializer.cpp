#include "game/serialization/graph/TransformSerializer.h"
#include <cmath>
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

// File format.
static constexpr uint8_t TransformIsReference = 1, ScaleX = 2, RotationX = 16,
                         PositionZ = 128;  // y and z in the next bits
static constexpr float Visible = 0.01f;

static float StoredAngle(float angle) {
    return angle < -0.005729578f ? angle + 360 : angle > 359.99426f ? angle - 360 : angle;
}

void TransformSerializer::Write(Object& written, SerializationTree& graph, bool isRoot) {
    auto& place = static_cast<Transform&>(written);
    SerializerOutput& output = graph.Output();
    if (!isRoot) {
        output.WriteByte(TransformIsReference);
        graph.WriteLocalAsset(place);
        return;
    }
    Vec3 position = place.Position(), scale = place.Scale(), angles = place.Angles();
    float scales[] = {scale.x, scale.y, scale.z},
          turns[] = {StoredAngle(angles.x), StoredAngle(angles.y), StoredAngle(angles.z)};
    int flags = std::abs(position.z) > Visible ? PositionZ : 0;
    for (int axis = 0; axis < 3; ++axis) {
        if (std::abs(scales[axis] - 1) > Visible) flags |= ScaleX << axis;
        if (std::abs(turns[axis]) > Visible) flags |= RotationX << axis;
    }
    output.WriteByte(static_cast<uint8_t>(flags));
    graph.WriteReference(&place.Owner());
    output.Write7BitEncodedInt(static_cast<int32_t>(place.Children().size()));
    for (Transform* child : place.Children()) graph.WriteReference(child);
    output.WriteFloat(position.x);
    output.WriteFloat(position.y);
    if (flags & PositionZ) output.WriteFloat(position.z);
    for (int axis = 0; axis < 3; ++axis)
        if (flags & ScaleX << axis) output.WriteFloat(scales[axis]);
    for (int axis = 0; axis < 3; ++axis)
        if (flags & RotationX << axis) output.WriteFloat(turns[axis]);
}

Object* TransformSerializer::Create(DeserializationTree& graph) {
    SerializerInput& input = graph.Input();
    int flags = input.ReadByte();
    if (flags & TransformIsReference) return graph.ReadLocalAsset(TypeOf<Transform>());
    SceneObject* owner = graph.ReadOwner();
    if (!owner) return nullptr;
    Transform& place = owner->Place();
    for (size_t count = input.ReadCount(); count > 0; --count) graph.ReadChild(place);

    Vec3 position, scale{1, 1, 1}, angles;
    position.x = input.ReadFloat();
    position.y = input.ReadFloat();
    if (flags & PositionZ) position.z = input.ReadFloat();
    float* scales[] = {&scale.x, &scale.y, &scale.z};
    float* turns[] = {&angles.x, &angles.y, &angles.z};
    for (int axis = 0; axis < 3; ++axis)
        if (flags & ScaleX << axis) *scales[axis] = input.ReadFloat();
    for (int axis = 0; axis < 3; ++axis)
        if (flags & RotationX << axis) *turns[axis] = input.ReadFloat();
    place.SetPosition(position);
    place.SetScale(scale);
    place.SetAngles(angles);
    return &place;
}
