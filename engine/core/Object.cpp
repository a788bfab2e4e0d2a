#include "engine/core/Object.h"
#include <array>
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

namespace {
/// How a class is seen as another one. Look-ups ask the same few questions about thousands of objects.
struct KnownCast {
    const std::type_info* from = nullptr;
    const Type* to = nullptr;
    bool fits = false;
    void* (*cast)(Object*) = nullptr;          // none for a base class, which stands at the same address

    KnownCast() = default;
    KnownCast(const std::type_info& from, const Type& exact, const Type& to) : from(&from), to(&to), fits(exact.Is(to)) {
        for (const Type* type = &exact; type && type != &to; type = type->base)
            for (const Type::Interface& face : type->interfaces)
                if (face.type == &to) cast = face.cast;
    }
};
}

void* Cast(Object* object, const Type& to) {
    if (!object) return nullptr;
    static std::array<KnownCast, 1024> all;
    const std::type_info& from = typeid(*object);
    KnownCast& known = all[(reinterpret_cast<uintptr_t>(&from) / 8 * 31 + reinterpret_cast<uintptr_t>(&to) / 16) % all.size()];
    if (known.from != &from || known.to != &to) known = KnownCast(from, TypeOf(*object), to);
    return !known.fits ? nullptr : known.cast ? known.cast(object) : object;
}

void Object::Describe(TypeBuilder<Object>& type) { type.Name("Engine", "Object"); }

}

template struct Registered<engine::Object>;
