#include "engine/core/Object.h"
#include <unordered_map>
#include "engine/core/TypeBuilder.h"

namespace engine {

namespace {
std::unordered_map<int32_t, Object*>& ObjectsById() {
    static auto& objects = *new std::unordered_map<int32_t, Object*>;
    return objects;
}
}

Object::Object() { ObjectsById()[Id()] = this; }

Object::~Object() {
    auto entry = ObjectsById().find(Id());
    if (entry != ObjectsById().end() && entry->second == this) ObjectsById().erase(entry);     // or it came back as another
}

void Object::ReturnAs(int32_t id) {
    ObjectsById().erase(Id());
    Tracked::ReturnAs(id);
    ObjectsById()[id] = this;
}

Object* Object::Find(int32_t id) {
    auto entry = ObjectsById().find(id);
    return entry != ObjectsById().end() && entry->second->IsAlive() ? entry->second : nullptr;
}

void* Cast(Object* object, const Type& to) {
    if (!object) return nullptr;
    for (const Type* type = &TypeOf(*object); type; type = type->base) {
        if (type == &to) return object;
        for (const Type::Interface& face : type->interfaces)
            if (face.type == &to) return face.cast(object);
    }
    return nullptr;
}

void Object::Describe(TypeBuilder<Object>& type) { type.Name("Engine", "Object"); }

}

template struct Registered<engine::Object>;
