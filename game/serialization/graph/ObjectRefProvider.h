#pragma once
#include "game/serialization/field/USerializer.h"

/// Fields that refer to objects. The object graph around them decides what is written.
class ObjectRefProvider : public ISerializationProvider {
public:
    std::shared_ptr<DataSerializer> TryGet(USerializer& serializer, const engine::Storage& type) override;
};
