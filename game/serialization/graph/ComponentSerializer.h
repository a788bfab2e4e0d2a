#pragma once
#include <optional>
#include "game/serialization/field/FieldsSerializer.h"
#include "game/serialization/graph/ObjectSerializer.h"

class DeserializationTree;
class SerializationTree;

/// Components: their described fields, or a list of members for those of the engine.
class ComponentSerializer : public ObjectSerializer {
public:
    ComponentSerializer(const Type& type, FieldsSerializer fields);

    void Write(Object& object, SerializationTree& graph, bool isRoot) override;
    Object* Create(DeserializationTree& graph) override;
    void Fill(Object& object, DeserializationTree& graph) override;
    const FieldsSerializer* Fields() const override { return &fields; }

private:
    const Type& type;
    FieldsSerializer fields;
    bool hasSwitch;  // renderers with a list of members store theirs in it
};
