#pragma once
#include <algorithm>
#include <string_view>

/// Texts are UTF-8, where a letter may take several bytes.
namespace engine::Letters {

inline bool IsWithinLetter(char byte) { return (byte & 0xc0) == 0x80; }

/// The first letters of a text, `count` at most.
inline std::string_view First(std::string_view text, size_t count) {
    auto isBeyond = [&](char byte) { return !IsWithinLetter(byte) && count-- == 0; };
    return text.substr(0, std::ranges::find_if(text, isBeyond) - text.begin());
}

}
