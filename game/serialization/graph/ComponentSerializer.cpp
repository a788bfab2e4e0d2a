#include "game/serialization/graph/ComponentSerializer.h"
#include "engine/core/IWriteHooks.h"
#include "engine/render/Renderer.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "game/serialization/graph/ComponentMembers.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

// File format.
static constexpr uint8_t ComponentIsReference = 1, IsDisabled = 2;

ComponentSerializer::ComponentSerializer(const Type& type, FieldsSerializer fields)
    : type(type), fields(std::move(fields)), hasSwitch(!type.Is(TypeOf<Renderer>()) || !ComponentMembers::Find(type)) {}

void ComponentSerializer::Write(Object& object, SerializationTree& graph, bool isRoot) {
    auto& component = static_cast<Component&>(object);
    SerializerOutput& output = graph.Output();
    if (!isRoot) {
        output.WriteByte(ComponentIsReference);
        graph.WriteLocalAsset(component);
        return;
    }
    if (type.hooks) type.hooks(&component)->BeforeWrite();
    output.WriteByte(hasSwitch && !component.IsEnabled() ? IsDisabled : 0);
    graph.WriteReference(&component.Owner());
    fields.Write(&component, output, &graph);
}

Object* ComponentSerializer::Create(DeserializationTree& graph) {
    uint8_t flags = graph.Input().ReadByte();
    if (flags & ComponentIsReference) return graph.ReadLocalAsset(type);
    SceneObject* owner = graph.ReadOwner();
    if (!owner) return nullptr;
    Component& component = LifeCycle::AddAsleep(*owner, type);
    if (flags & IsDisabled) component.SetEnabled(false);
    return &component;
}

void ComponentSerializer::Fill(Object& component, DeserializationTree& graph) {
    fields.Read(&component, graph.Input(), &graph);
    if (type.hooks) type.hooks(&component)->AfterRead();
}
