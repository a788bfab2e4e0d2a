#include "game/serialization/field/Utf16.h"
#include <algorithm>
#include <cstdint>
#include <cstring>

namespace Utf16 {

static bool IsAscii(std::string_view text) {
    unsigned char all = 0;
    for (char c : text) all |= static_cast<unsigned char>(c);
    return all < 0x80;
}

/// Takes one character from the front.
static uint32_t TakeCharacter(std::string_view& text) {
    auto byte = [&](size_t i) { return static_cast<uint8_t>(text[i]); };
    uint32_t first = byte(0), character = 0xFFFD;
    size_t size = 1, wanted = first < 0x80 ? 1 : first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 0;
    if (wanted == 1) {
        character = first;
    } else if (wanted > 0) {
        static constexpr uint32_t Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
        uint32_t value = first & (0x7Fu >> wanted);
        while (size < wanted && size < text.size() && (byte(size) & 0xC0) == 0x80) value = value << 6 | (byte(size++) & 0x3F);
        if (size == wanted && value >= Smallest[wanted] && value <= 0x10FFFF) character = value;
    }
    text.remove_prefix(size);
    return character;
}

size_t Length(std::string_view text) {
    if (IsAscii(text)) return text.size();
    size_t length = 0;
    while (!text.empty()) length += TakeCharacter(text) > 0xFFFF ? 2 : 1;
    return length;
}

void Write(std::string_view text, std::byte* to) {
    auto put = [&](uint32_t unit) {
        auto value = static_cast<uint16_t>(unit);
        std::memcpy(to, &value, 2);
        to += 2;
    };
    while (!text.empty()) {
        if (static_cast<unsigned char>(text[0]) < 0x80) {
            put(static_cast<unsigned char>(text[0]));
            text.remove_prefix(1);
            continue;
        }
        uint32_t character = TakeCharacter(text);
        if (character > 0xFFFF) {
            put(0xD800 + ((character - 0x10000) >> 10));
            put(0xDC00 + (character & 0x3FF));
        } else {
            put(character);
        }
    }
}

void Read(const std::byte* from, size_t length, std::string& text) {
    auto unit = [&](size_t i) {
        uint16_t value;
        std::memcpy(&value, from + 2 * i, 2);
        return static_cast<uint32_t>(value);
    };
    uint32_t all = 0;
    for (size_t i = 0; i < length; ++i) all |= unit(i);
    if (all < 0x80) {
        text.resize(length);
        for (size_t i = 0; i < length; ++i) text[i] = static_cast<char>(unit(i));
        return;
    }
    text.clear();
    for (size_t i = 0; i < length; ++i) {
        uint32_t character = unit(i);
        bool isPair = character >> 10 == 0x36 && i + 1 < length && unit(i + 1) >> 10 == 0x37;
        if (isPair) character = 0x10000 + ((character & 0x3FF) << 10) + (unit(++i) & 0x3FF);
        auto put = [&](uint32_t byte) { text += static_cast<char>(byte); };
        if (character < 0x80) {
            put(character);
        } else if (character < 0x800) {
            put(0xC0 | character >> 6);
            put(0x80 | (character & 0x3F));
        } else if (character < 0x10000) {
            put(0xE0 | character >> 12);
            put(0x80 | (character >> 6 & 0x3F));
            put(0x80 | (character & 0x3F));
        } else {
            put(0xF0 | character >> 18);
            put(0x80 | (character >> 12 & 0x3F));
            put(0x80 | (character >> 6 & 0x3F));
            put(0x80 | (character & 0x3F));
        }
    }
}

}
