#include "engine/core/Type.h"
#include <algorithm>
#include <deque>
#include <stdexcept>
#include <unordered_map>
#include "engine/core/NoneError.h"

namespace engine {

namespace {
struct TypeTable {
    struct Entry {
        Type& type;
        void (*describe)(Type&);
    };

    std::deque<Type> types;  // also those that are only mentioned
    std::vector<Entry> registered;
    std::vector<const Type*> byName;
    std::unordered_map<int32_t, const Type*> byId;
    std::unordered_map<const std::type_info*, const Type*> byClass;
};

TypeTable& Table() {
    static auto& table = *new TypeTable;  // static initialisers fill it, in any order
    return table;
}

/// Of its UTF-16 units, as saves hold it.
struct NameHash {
    uint32_t value = 23;

    void Add(std::string_view text, std::string_view skipped = "") {
        for (size_t i = 0; i < text.size();) {
            unsigned char lead = text[i];
            int length = lead < 0x80 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
            uint32_t point = length == 1 ? lead : lead & (0x7F >> length);
            for (int more = 1; more < length && i + more < text.size(); ++more)
                point = point << 6 | (text[i + more] & 0x3F);
            if (skipped.find(text[i]) != skipped.npos) {
            } else if (point < 0x10000) {
                AddUnit(point);
            } else {
                AddUnit(0xD800 + ((point - 0x10000) >> 10));
                AddUnit(0xDC00 + ((point - 0x10000) & 0x3FF));
            }
            i += length;
        }
    }
    void AddUnit(uint32_t unit) { value = value * 31 + unit; }
};

bool IsDescribed(const Type& type) { return !type.fullName.empty(); }

void Inherit(Type& type) {
    if (!type.base) return;
    Type& base = const_cast<Type&>(*type.base);
    Inherit(base);
    type.goesFirst |= base.goesFirst;
    type.startsLast |= base.startsLast;
}

std::string Both(const Type& a, const Type& b) { return a.cppName + " and " + b.cppName; }
}

Type& NewType(const char* function) {
    Type& type = Table().types.emplace_back();
    std::string_view name = function;  // "... [with T = game::ZDSocket]"
    size_t from = name.find("T = ");
    if (from != name.npos) type.cppName = name.substr(from + 4, name.find_first_of(";]", from) - from - 4);
    return type;
}

const Type& TypeOf(const Object& object) {
    auto entry = Table().byClass.find(&typeid(object));
    if (entry == Table().byClass.end())
        throw std::logic_error(std::string("class ") + typeid(object).name() + " is not registered");
    return *entry->second;
}

void ThrowNone(const Type& wanted) { throw NoneError(std::string(wanted.Name()) + " is none"); }

void Types::Register(const Type& type, void (*describe)(Type&)) {
    Table().registered.push_back({const_cast<Type&>(type), describe});
}

void Types::Complete() {
    TypeTable& table = Table();
    for (auto& [type, describe] : table.registered) {
        describe(type);
        type.id = HashOf(type);
        table.byName.push_back(&type);
        table.byId[type.id] = &type;
        if (type.cppType) table.byClass[type.cppType] = &type;
    }
    for (auto& [type, describe] : table.registered) Inherit(type);
    std::sort(table.byName.begin(), table.byName.end(), [](auto* a, auto* b) { return a->fullName < b->fullName; });
    Check(table.byName);
}

int32_t Types::HashOf(const Type& type) {
    NameHash hash;
    hash.Add(type.module, ".+");
    hash.Add(type.fullName, ".+");
    return static_cast<int32_t>(hash.value);
}

int32_t FieldInfo::HashOf(std::string_view name) {
    NameHash hash;
    hash.Add(name);
    return static_cast<int32_t>(hash.value);
}

void Types::Check(std::span<const Type* const> types) {
    std::unordered_map<std::string_view, const Type*> names;
    std::unordered_map<int32_t, const Type*> ids;
    for (const Type* type : types) {
        if (!IsDescribed(*type)) throw std::logic_error(type->cppName + " is described without a name");
        if (type->base && !IsDescribed(*type->base))
            throw std::logic_error(type->cppName + " has a base that is not registered: " + type->base->cppName);
        if (auto [other, isNew] = names.try_emplace(type->fullName, type); !isNew)
            throw std::logic_error(Both(*other->second, *type) + " share the name " + type->fullName);
        if (auto [other, isNew] = ids.try_emplace(type->id, type); !isNew)
            throw std::logic_error(Both(*other->second, *type) + " share a type id: rename one");

        std::unordered_map<int32_t, const FieldInfo*> hashes;
        for (const FieldInfo& field : type->fields)
            if (auto [other, isNew] = hashes.try_emplace(FieldInfo::HashOf(field.name), &field); !isNew)
                throw std::logic_error(type->cppName + " has two fields with one hash: " + other->second->name +
                                       " and " + field.name);
    }
}

const Type* Type::Find(std::string_view fullName) {
    auto& types = Table().byName;
    auto place = std::lower_bound(types.begin(), types.end(), fullName,
                                  [](auto* type, auto name) { return type->fullName < name; });
    return place != types.end() && (*place)->fullName == fullName ? *place : nullptr;
}

const Type* Type::ById(int32_t id) {
    auto entry = Table().byId.find(id);
    return entry != Table().byId.end() ? entry->second : nullptr;
}

std::span<const Type* const> Type::All() { return Table().byName; }

std::vector<const Type*> Type::DerivedFrom(const Type& type) {
    std::vector<const Type*> derived;
    for (const Type* other : All())
        if (other != &type && other->Is(type)) derived.push_back(other);
    return derived;
}

std::string_view Type::Name() const {
    std::string_view name = IsDescribed(*this) ? fullName : cppName;
    return name.substr(name.find_last_of(".+:") + 1);
}

bool Type::Is(const Type& other) const {
    for (const Type* type = this; type; type = type->base) {
        if (type == &other) return true;
        for (const Interface& face : type->interfaces)
            if (face.type == &other) return true;
    }
    return false;
}

Object* Type::Create() const {
    if (!create) throw std::logic_error(std::string(Name()) + " cannot be created");
    return create();
}

const FieldInfo* Type::Field(std::string_view name) const {
    for (const Type* type = this; type; type = type->base)
        for (const FieldInfo& field : type->fields)
            if (field.name == name) return &field;
    for (const Type* type = this; type; type = type->base)
        for (const FieldInfo& field : type->fields)
            if (std::ranges::find(field.formerNames, name) != field.formerNames.end()) return &field;
    return nullptr;
}

const EventInfo* Type::Event(std::string_view name) const {
    for (const Type* type = this; type; type = type->base)
        for (const EventInfo& event : type->events)
            if (event.name == name) return &event;
    return nullptr;
}

const MethodInfo* Type::Method(std::string_view name) const {
    for (const Type* type = this; type; type = type->base)
        for (const MethodInfo& method : type->methods)
            if (method.name == name) return &method;
    return nullptr;
}

bool TryCall(Object& object, std::string_view method, std::span<const Value> arguments, Value& result) {
    for (const Type* type = &TypeOf(object); type; type = type->base)
        for (const MethodInfo& known : type->methods)
            if (known.name == method && known.Call(object, arguments, result)) return true;
    return false;
}

Value Call(Object& object, std::string_view method, const std::vector<Value>& arguments) {
    Value result;
    if (!TryCall(object, method, arguments, result)) ThrowNoMethod(object, method);
    return result;
}

void ThrowNoMethod(const Object& object, std::string_view method) {
    const Type& type = TypeOf(object);
    throw std::invalid_argument(std::string(type.Name()) +
                                (type.Method(method) ? " takes other arguments for " : " has no method ") +
                                std::string(method));
}

void ChangeListener(Object& object, std::string_view event, Tracked* listener, EventInfo::ValuesMethod method,
                    bool add) {
    const Type& type = TypeOf(object);
    const EventInfo* known = type.Event(event);
    if (!known) throw std::invalid_argument(std::string(type.Name()) + " has no event " + std::string(event));
    if (add) known->Add(&object, listener, method);
    else known->Remove(&object, listener, method);
}

}
