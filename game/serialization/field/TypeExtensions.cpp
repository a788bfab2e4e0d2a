#include "game/serialization/field/TypeExtensions.h"
#include <algorithm>
#include <set>
#include "engine/scene/Transform.h"

static std::string WithEach(std::string_view marks, char by, std::string_view text) {
    std::string result(text);
    std::ranges::replace_if(
        result, [&](char letter) { return marks.find(letter) != marks.npos; }, by);
    return result;
}

/// A generic name is written "Kitchen.Pool[Kitchen.Pan,Kitchen.Pot]".
static std::string SafeName(std::string_view name) {
    const size_t open = name.find('[');
    if (open == name.npos) return WithEach("+'.", '_', name);
    const std::string_view generic = name.substr(0, open);
    std::string result(generic.substr(generic.find_last_of(".+") + 1));
    result += '_';
    int depth = 0;
    for (size_t start = open + 1, i = start; i < name.size(); ++i) {
        const bool ends = depth == 0 && (name[i] == ',' || name[i] == ']');
        if (name[i] == '[') ++depth;
        if (name[i] == ']') --depth;
        if (!ends) continue;
        result += '_' + SafeName(name.substr(start, i - start));
        start = i + 1;
    }
    return result;
}

std::string TypeExtensions::FullNameSafeFormat(const Type& type) { return SafeName(type.fullName); }

std::string TypeExtensions::FullNameNiceFormat(const Type& type) { return WithEach("+'", '.', type.fullName); }

std::string TypeExtensions::FullNameNiceFormatAndNamespace(const Type& type) {
    const std::string outermost = type.fullName.substr(0, type.fullName.find_first_of("+["));
    const size_t end = outermost.rfind('.');
    return (end == outermost.npos ? "" : outermost.substr(0, end + 1)) + FullNameNiceFormat(type);
}

std::vector<const FieldInfo*> TypeExtensions::GetAllFields(const Type& type) {
    std::vector<const FieldInfo*> fields;
    for (const Type* level = &type; level; level = level->base)
        for (const FieldInfo& field : level->fields) fields.push_back(&field);
    return fields;
}

bool TypeExtensions::TypeRequiresComponents(const Type& type) {
    for (const Type* level = &type; level; level = level->base)
        for (const Type* required : level->required)
            if (required != &TypeOf<Transform>()) return true;
    return false;
}

bool TypeExtensions::CanGenerateSerializer(const Type& type) {
    const bool isGeneric = type.fullName.find_first_of("[<") != std::string::npos;
    if (type.fullName.empty() || isGeneric || IsObsolete(type)) return false;
    if (type.Is(TypeOf<Object>())) return type.create;
    return !type.choices.empty() || !GetAllFields(type).empty();  // interfaces have neither
}

static std::set<const Type*>& ObsoleteTypes() {
    static std::set<const Type*> types;  // filled before `main`
    return types;
}
bool TypeExtensions::IsObsolete(const Type& type) { return ObsoleteTypes().contains(&type); }
void TypeExtensions::MarkObsolete(const Type& type) { ObsoleteTypes().insert(&type); }
