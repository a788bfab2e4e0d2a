#include "engine/core/Object.h"
#include <array>
#include <memory>
#include <vector>
#include "engine/core/TypeBuilder.h"

namespace engine {

namespace {
/// Who has which id. Ids are handed out in order, so neighbours share a page, which goes when the last of them does.
class ObjectTable {
public:
    static ObjectTable& Get() {
        static auto& table = *new ObjectTable;  // outlives all static objects
        return table;
    }

    Object* Find(int32_t id) const {
        size_t page = PageOf(id);
        return id > 0 && page < pages.size() && pages[page] ? pages[page]->objects[PlaceOf(id)] : nullptr;
    }
    void Put(int32_t id, Object* object) {
        size_t page = PageOf(id);
        if (page >= pages.size()) pages.resize(page + 1);
        if (!pages[page]) pages[page] = std::make_unique<Page>();
        Object*& place = pages[page]->objects[PlaceOf(id)];
        pages[page]->count += !place;
        place = object;
    }
    /// Unless the id belongs to another by now.
    void Remove(int32_t id, const Object* object) {
        if (Find(id) != object) return;
        auto& page = pages[PageOf(id)];
        page->objects[PlaceOf(id)] = nullptr;
        if (--page->count == 0) page.reset();
    }

private:
    static constexpr size_t PageSize = 512;
    struct Page {
        std::array<Object*, PageSize> objects{};
        int count = 0;
    };
    std::vector<std::unique_ptr<Page>> pages;

    static size_t PageOf(int32_t id) { return static_cast<size_t>(id) / PageSize; }
    static size_t PlaceOf(int32_t id) { return static_cast<size_t>(id) % PageSize; }
};
}

Object::Object() { ObjectTable::Get().Put(Id(), this); }

Object::~Object() { ObjectTable::Get().Remove(Id(), this); }

void Object::ReturnAs(int32_t id) {
    ObjectTable::Get().Remove(Id(), this);
    Tracked::ReturnAs(id);
    ObjectTable::Get().Put(id, this);
}

Object* Object::Find(int32_t id) {
    Object* object = ObjectTable::Get().Find(id);
    return object && object->IsAlive() ? object : nullptr;
}

namespace {
/// How a class is seen as another one. Look-ups ask the same few questions about thousands of objects.
struct KnownCast {
    const std::type_info* from = nullptr;
    const Type* to = nullptr;
    bool fits = false;
    void* (*cast)(Object*) = nullptr;  // none for a base class, which stands at the same address

    KnownCast() = default;
    KnownCast(const std::type_info& from, const Type& exact, const Type& to)
        : from(&from), to(&to), fits(exact.Is(to)) {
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
    KnownCast& known =
        all[(reinterpret_cast<uintptr_t>(&from) / 8 * 31 + reinterpret_cast<uintptr_t>(&to) / 16) % all.size()];
    if (known.from != &from || known.to != &to) known = KnownCast(from, TypeOf(*object), to);
    return !known.fits ? nullptr : known.cast ? known.cast(object) : object;
}

void Object::Describe(TypeBuilder<Object>& type) { type.Name("Engine", "Object"); }

}

template struct Registered<engine::Object>;
