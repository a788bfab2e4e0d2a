#include "game/serialization/graph/SerializationDatas.h"
#include "engine/core/Type.h"
#include "game/serialization/graph/InstanceProviders.h"
#include "game/serialization/graph/ObjectSerializer.h"

SerializationDatas::SerializationDatas(USerializer& serializer) : serializer(serializer) {}
SerializationDatas::~SerializationDatas() = default;

ObjectSerializer* SerializationDatas::GetSerializer(const Type& type) {
    if (auto* known = serializers.Find(&type)) return known->get();
    std::shared_ptr<ObjectSerializer> made;
    if (!type.neverSaved)
        for (const InstanceProvider& provider : InstanceProvider::All())
            if (provider.claims(type)) {
                made = provider.make(type, serializer);
                break;
            }
    serializers.Add(&type, made);
    return made.get();
}
