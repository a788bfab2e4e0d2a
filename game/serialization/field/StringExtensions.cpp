#include "game/serialization/field/StringExtensions.h"
#include <cstring>
#include <vector>
#include "game/serialization/field/Utf16.h"

template <class N> static N HashOfUnits(std::string_view text) {
    std::vector<std::byte> units(2 * Utf16::Length(text));
    Utf16::Write(text, units.data());
    N hash = 23;
    for (size_t i = 0; i < units.size(); i += 2) {
        uint16_t unit;
        std::memcpy(&unit, &units[i], sizeof unit);
        hash = hash * 31 + unit;
    }
    return hash;
}

int32_t StringExtensions::GetInt32Hash(std::string_view text) {
    return static_cast<int32_t>(HashOfUnits<uint32_t>(text));
}
int64_t StringExtensions::GetInt64Hash(std::string_view text) {
    return static_cast<int64_t>(HashOfUnits<uint64_t>(text));
}
