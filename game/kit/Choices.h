#pragma once
#include <string_view>
#include "engine/core/Type.h"
#include "game/core/Engine.h"

namespace Kit {

/// The name under which a value of a described enumeration is written in content. Empty for a number without one.
template <class Enumeration> std::string_view NameOfChoice(Enumeration value) {
    for (const Type::Choice& choice : TypeOf<Enumeration>().choices)
        if (choice.value == static_cast<int64_t>(value)) return choice.name;
    return {};
}

template <class Enumeration> bool IsChoice(std::string_view name) {
    for (const Type::Choice& choice : TypeOf<Enumeration>().choices)
        if (choice.name == name) return true;
    return false;
}

}
