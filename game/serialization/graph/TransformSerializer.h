#pragma once
#include "game/serialization/graph/ObjectSerializer.h"

class DeserializationTree;
class SerializationTree;

/// Place and children. Values that make no visible difference are left out.
class TransformSerializer : public ObjectSerializer {
public:
    void Write(Object& object, SerializationTree& graph, bool isRoot) override;
    Object* Create(DeserializationTree& graph) override;
};
