#include <algorithm>
#include <stdexcept>
#include "engine/core/Type.h"

namespace engine {

namespace {
/// Calls `use` with a number of the kind, by reference; false for other kinds.
template <class F> bool AsNumber(Kind kind, void* value, F use) {
    switch (kind) {
    case Kind::Int8: use(*static_cast<int8_t*>(value)); return true;
    case Kind::UInt8: use(*static_cast<uint8_t*>(value)); return true;
    case Kind::Int16: use(*static_cast<int16_t*>(value)); return true;
    case Kind::UInt16: use(*static_cast<uint16_t*>(value)); return true;
    case Kind::Int32: use(*static_cast<int32_t*>(value)); return true;
    case Kind::UInt32: use(*static_cast<uint32_t*>(value)); return true;
    case Kind::Int64: use(*static_cast<int64_t*>(value)); return true;
    case Kind::UInt64: use(*static_cast<uint64_t*>(value)); return true;
    case Kind::Float: use(*static_cast<float*>(value)); return true;
    case Kind::Double: use(*static_cast<double*>(value)); return true;
    default: return false;
    }
}

Value ReadValue(const Storage& storage, void* at) {
    Value result;
    if (AsNumber(storage.kind, at, [&](auto& number) { result = number; })) return result;
    switch (storage.kind) {
    case Kind::Bool: return *static_cast<bool*>(at);
    case Kind::Text: return *static_cast<std::string*>(at);
    case Kind::Vec2: return *static_cast<Vec2*>(at);
    case Kind::Vec3: return *static_cast<Vec3*>(at);
    case Kind::Color: return *static_cast<Color*>(at);
    case Kind::Color32: return Color(*static_cast<Color32*>(at));
    case Kind::Reference: return Ref<Object>(storage.Target(at));
    default: return {};
    }
}

void WriteValue(const Storage& storage, void* at, const Value& value) {
    if (AsNumber(storage.kind, at, [&](auto& number) {
            using Number = std::remove_reference_t<decltype(number)>;
            number = storage.type ? static_cast<Number>(value.ToChoice(*storage.type)) : value.To<Number>();
        }))
        return;
    switch (storage.kind) {
    case Kind::Bool: *static_cast<bool*>(at) = value.To<bool>(); return;
    case Kind::Text: *static_cast<std::string*>(at) = value.To<std::string>(); return;
    case Kind::Vec2: *static_cast<Vec2*>(at) = value.To<Vec2>(); return;
    case Kind::Vec3: *static_cast<Vec3*>(at) = value.To<Vec3>(); return;
    case Kind::Color: *static_cast<Color*>(at) = value.To<Color>(); return;
    case Kind::Color32: *static_cast<Color32*>(at) = static_cast<Color32>(value.To<Color>()); return;
    case Kind::Reference: {
        Ref<Object> target = value.To<Ref<Object>>();
        if (target && !Cast(target, *storage.type))
            throw std::invalid_argument(target->Text() + " is no " + std::string(storage.type->Name()));
        storage.point(at, target);
        return;
    }
    default: throw std::invalid_argument("cannot be set by a single value");
    }
}
}

Object* Storage::Target(const void* reference) const {
    const auto& known = *static_cast<const RefBase*>(reference);  // the first part of every Ref
    return known.IsAlive() ? Object::Find(known.Id()) : nullptr;
}

FieldInfo& FieldInfo::WasNamed(std::string formerName) {
    formerNames.push_back(std::move(formerName));
    return *this;
}

FieldInfo& FieldInfo::Mark(std::string mark) {
    marks.push_back(std::move(mark));
    return *this;
}

bool FieldInfo::HasMark(std::string_view mark) const { return std::ranges::find(marks, mark) != marks.end(); }

Value FieldInfo::Get(const Object& owner) const {
    Value result;
    Read(&owner, [&](const void* value) { result = ReadValue(*storage, const_cast<void*>(value)); });
    return result;
}

void FieldInfo::Set(Object& owner, const Value& value) const {
    Write(&owner, [&](void* at) {
        try {
            WriteValue(*storage, at, value);
        } catch (const std::invalid_argument& error) {
            throw std::invalid_argument(name + ": " + error.what());
        }
    });
}

}
