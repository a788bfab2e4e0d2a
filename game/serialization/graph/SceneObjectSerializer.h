#pragma once
#include "game/serialization/graph/ObjectSerializer.h"

class DeserializationTree;
class SerializationTree;

/// The object itself: name, layer, tag and switches. What it carries has entries of its own.
class SceneObjectSerializer : public ObjectSerializer {
public:
    void Write(Object& object, SerializationTree& graph, bool isRoot) override;
    Object* Create(DeserializationTree& graph) override;
};
