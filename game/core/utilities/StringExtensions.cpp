#include "game/core/utilities/StringExtensions.h"

int64_t StringExtensions::GetInt64Hash(std::string_view text) {
    uint64_t hash = 23;
    auto add = [&](uint32_t unit) { hash = hash * 31 + unit; };
    for (size_t i = 0; i < text.size();) {
        auto byte = static_cast<unsigned char>(text[i]);
        int length = byte < 0x80 ? 1 : byte < 0xE0 ? 2 : byte < 0xF0 ? 3 : 4;
        uint32_t code = length == 1 ? byte : byte & (0xFFu >> (length + 1));
        for (int next = 1; next < length && i + next < text.size(); ++next) code = code << 6 | (text[i + next] & 0x3F);
        if (code < 0x10000) add(code);
        else {
            code -= 0x10000;
            add(0xD800 + (code >> 10));
            add(0xDC00 + (code & 0x3FF));
        }
        i += static_cast<size_t>(length);
    }
    return static_cast<int64_t>(hash);
}

int32_t StringExtensions::GetInt32Hash(std::string_view text) { return static_cast<int32_t>(GetInt64Hash(text)); }
