#pragma once
#include "game/core/Engine.h"

class DeserializationTree;
class FieldsSerializer;
class SerializationTree;

/// How one class of objects lies in an object graph.
///
/// Reading makes all objects first and fills them afterwards, so that whatever refers to one finds it.
class ObjectSerializer {
public:
    virtual ~ObjectSerializer() = default;

    /// `isRoot`: it belongs to the saved trees. Otherwise something there only refers to it.
    virtual void Write(Object& object, SerializationTree& graph, bool isRoot) = 0;

    /// Null when there is no such object here.
    virtual Object* Create(DeserializationTree& graph) = 0;

    /// Goes on where `Create` stopped reading, if anything is left there.
    virtual void Fill(Object&, DeserializationTree&) {}

    /// Null unless the objects are stored field by field.
    virtual const FieldsSerializer* Fields() const { return nullptr; }
};
