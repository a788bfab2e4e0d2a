#pragma once
#include "game/serialization/field/USerializer.h"
#include "game/serialization/graph/ObjectSerializer.h"

class DeserializationTree;
class SerializationTree;

/// Materials: their number and all values that their shader uses.
class MaterialSerializer : public ObjectSerializer {
public:
    explicit MaterialSerializer(USerializer& serializer) : serializer(serializer) {}

    void Write(Object& object, SerializationTree& graph, bool isRoot) override;
    Object* Create(DeserializationTree& graph) override;

private:
    USerializer& serializer;
};
