#pragma once
#include <memory>
#include "game/core/Engine.h"
#include "game/serialization/containers/TypeDictionary.h"

class ObjectSerializer;
class USerializer;

/// Knows how the objects of each class are stored.
class SerializationDatas {
public:
    explicit SerializationDatas(USerializer& serializer);
    ~SerializationDatas();

    /// Null for classes that are never saved.
    ObjectSerializer* GetSerializer(const Type& type);

private:
    USerializer& serializer;
    TypeDictionary<std::shared_ptr<ObjectSerializer>> serializers{512};
};
