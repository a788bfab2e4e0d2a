#include "game/serialization/graph/ObjectRefProvider.h"
#include "engine/core/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

class ReferenceSerializer : public DataSerializer {
public:
    ReferenceSerializer(const engine::Storage& storage, DataType dataType)
        : DataSerializer(dataType), storage(storage) {}

    void Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const override {
        const auto& reference = *static_cast<const engine::RefBase*>(value);
        engine::Object* target = reference.IsAlive() ? engine::Object::Find(reference.Id()) : nullptr;
        if (references) references->Write(target, output);
        else output.WriteNull();
    }

    void Read(void* value, SerializerInput& input, IReferenceReader* references) const override {
        engine::Object* target = nullptr;
        if (references) target = references->Read(input);
        else input.ReadInt();
        // The place of an interface element is stored as its rectangle.
        if (target && storage.type == &engine::TypeOf<engine::Transform>() &&
            engine::TypeOf(*target).Is(engine::TypeOf<engine::Component>()))
            target = &static_cast<engine::Component*>(target)->Place();
        storage.point(value, target);
    }

private:
    const engine::Storage& storage;
};

std::shared_ptr<DataSerializer> ObjectRefProvider::TryGet(USerializer& serializer, const engine::Storage& type) {
    auto* references = serializer.dataTypes.TryGet<ObjectReferenceTypeLogic>();
    if (type.kind != engine::Kind::Reference || !references || type.type->neverSaved) return nullptr;
    return std::make_shared<ReferenceSerializer>(type, references->Value);
}
