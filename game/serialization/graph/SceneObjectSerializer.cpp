#include "game/serialization/graph/SceneObjectSerializer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

// File format.
static constexpr uint8_t HaveUniqueId = 1, HaveTag = 2, IsInactive = 4, HaveHideFlags = 8, IsStatic = 16;

void SceneObjectSerializer::Write(Object& written, SerializationTree& graph, bool isRoot) {
    auto& object = static_cast<SceneObject&>(written);
    SerializerOutput& output = graph.Output();
    if (!isRoot) {  // a blueprint
        output.WriteByte(HaveUniqueId);
        graph.WriteLocalAsset(object);
        return;
    }
    bool hasTag = object.tag != "Untagged";
    output.WriteByte(static_cast<uint8_t>((hasTag ? HaveTag : 0) | (object.IsActive() ? 0 : IsInactive) |
                                          (object.hideFlags ? HaveHideFlags : 0) | (object.isStatic ? IsStatic : 0)));
    output.WriteString(object.name);
    output.WriteByte(static_cast<uint8_t>(object.Layer()));
    if (hasTag) output.WriteString(object.tag);
    if (object.hideFlags) output.WriteInt(object.hideFlags);
    graph.WriteReference(&object.Place());
}

Object* SceneObjectSerializer::Create(DeserializationTree& graph) {
    SerializerInput& input = graph.Input();
    uint8_t flags = input.ReadByte();
    if (flags & HaveUniqueId) return graph.ReadLocalAsset(TypeOf<SceneObject>());
    std::string name;
    input.ReadString(name);
    SceneObject& object = graph.MakeSceneObject(std::move(name));
    object.SetLayer(input.ReadByte());
    if (flags & HaveTag) input.ReadString(object.tag);
    if (flags & HaveHideFlags) object.hideFlags = input.ReadInt();
    if (flags & IsInactive) object.SetActive(false);
    object.isStatic = flags & IsStatic;
    input.ReadInt();  // its transform, which finds the way itself
    return &object;
}
