#include "engine/core/Value.h"
#include <algorithm>
#include <stdexcept>
#include "engine/core/Type.h"

namespace engine {

namespace {
const Type::Choice* ChoiceOf(const Type& enumeration, const Value::Content& content) {
    const auto* name = std::get_if<std::string>(&content);
    if (!name) return nullptr;
    auto choice = std::ranges::find(enumeration.choices, *name, &Type::Choice::name);
    return choice != enumeration.choices.end() ? &*choice : nullptr;
}
}

Ref<Object> Value::ObjectAt(const void* address, const Type& type) {
    return type.Is(TypeOf<Object>()) ? static_cast<Object*>(const_cast<void*>(address)) : nullptr;
}

bool Value::IsObject(const Type& type) const {
    const auto* object = std::get_if<Ref<Object>>(&content);
    return object && (!*object || Cast(*object, type));
}

bool Value::HasChoice(const Type& enumeration) const { return ChoiceOf(enumeration, content); }

int64_t Value::ToChoice(const Type& enumeration) const {
    if (Holds<double>()) return Whole<int64_t>(std::get<double>(content));
    const Type::Choice* choice = ChoiceOf(enumeration, content);
    if (!choice) ThrowMisfit();
    return choice->value;
}

void Value::ThrowMisfit() const {
    static constexpr const char* kinds[] = {"nothing",  "a bool",   "a number", "a text",
                                            "a vector", "a vector", "a colour", "an object"};
    throw std::invalid_argument(std::string(kinds[content.index()]) + " does not fit");
}

}
