#pragma once
#include "game/serialization/field/FieldsSerializer.h"
#include "game/serialization/graph/ObjectSerializer.h"

class DeserializationTree;
class SerializationTree;

/// Assets of which only the number is stored.
class LocalAssetSerializer : public ObjectSerializer {
public:
    void Write(Object& object, SerializationTree& graph, bool isRoot) override;
    Object* Create(DeserializationTree& graph) override;
};

/// Pictures and sounds: the shared file holds them for games that do not have them.
class LocalOrDiskSerializer : public LocalAssetSerializer {
public:
    Object* Create(DeserializationTree& graph) override;
};

/// A designer's table of values. A game that does not have it makes its own from the stored fields.
class DesignerAssetSerializer : public ObjectSerializer {
public:
    DesignerAssetSerializer(const Type& type, FieldsSerializer fields) : type(type), fields(std::move(fields)) {}

    void Write(Object& object, SerializationTree& graph, bool isRoot) override;
    Object* Create(DeserializationTree& graph) override;
    void Fill(Object& object, DeserializationTree& graph) override;
    const FieldsSerializer* Fields() const override { return &fields; }

private:
    const Type& type;
    FieldsSerializer fields;
};
