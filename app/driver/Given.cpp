/*
 * Reads JSON from testers into a field or a method argument by way of `JsonReader`, adding the
 * lookup of paths and the refusal of unknown members. `Set` and `Argument` each use a reader of
 * their own, so nothing is kept between calls.
 */
#include "app/driver/Given.h"
#include "app/driver/Paths.h"
#include "engine/core/Type.h"

using namespace engine;

void Given::Set(Object& owner, const FieldInfo& field, const JsonValue& value) {
    Given reader;
    // Without an address the reader only checks, so a misfit throws before the field is touched.
    reader.Read(*field.storage, nullptr, value);  // all or nothing
    field.Write(&owner, [&](void* at) { reader.Read(*field.storage, at, value); });
}

Value Given::Argument(const Storage& parameter, const JsonValue& value) {
    Given reader;
    auto read = [&]<class T>(T result) -> Value {
        reader.Read(parameter, &result, value);
        return result;
    };
    switch (parameter.kind) {
    case Kind::Bool: return read(false);
    case Kind::Text: return read(std::string());
    case Kind::Vec2: return read(Vec2());
    case Kind::Vec3: return read(Vec3());
    case Kind::Color: return read(Color());
    case Kind::Reference:
        if (value.IsNull()) return Value();
        if (auto* path = value.As<std::string>()) return &Paths::Target(*path, *parameter.type);
        throw Misfit(value, "wants a path");
    default:
        // Integers and enumerations are checked against the parameter first, then passed on as a
        // name or a double.
        reader.Read(parameter, nullptr, value);
        if (auto* name = value.As<std::string>()) return *name;  // of an enumeration
        double number = 0;
        reader.Read(StorageOf<double>(), &number, value);
        return number;
    }
}

void Given::ReadReference(const Storage& storage, void* at, const JsonValue& value) {
    Value target = Argument(storage, value);
    // During the check there is no address, but the path has been looked up all the same.
    if (at) storage.point(at, target.To<Object*>());
}

void Given::UnknownMember(const Type& type, const std::string& name, const JsonValue& value) {
    throw Misfit(value, std::string(type.Name()) + " has no " + name);
}
