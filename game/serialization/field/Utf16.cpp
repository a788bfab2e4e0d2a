#include "game/serialization/field/Utf16.h"
#include <algorithm>
#include <cstdint>
#include <cstring>

namespace Utf16 {

// Most texts are plain ASCII. These two copy as much of one as they can, four characters at a time, and answer
// how many that were.

static size_t WidenAscii(std::string_view text, std::byte* to) {
    size_t done = 0;
    for (; done + 4 <= text.size(); done += 4) {
        uint32_t four;
        std::memcpy(&four, text.data() + done, 4);
        if (four & 0x80808080) break;
        uint64_t wide = four;
        wide = (wide | wide << 16) & 0x0000FFFF0000FFFF;
        wide = (wide | wide << 8) & 0x00FF00FF00FF00FF;
        std::memcpy(to + 2 * done, &wide, 8);
    }
    return done;
}

static size_t NarrowAscii(const std::byte* from, size_t length, char* text) {
    size_t done = 0;
    for (; done + 4 <= length; done += 4) {
        uint64_t wide;
        std::memcpy(&wide, from + 2 * done, 8);
        if (wide & 0xFF80FF80FF80FF80) break;
        wide = (wide | wide >> 8) & 0x0000FFFF0000FFFF;
        auto four = static_cast<uint32_t>(wide | wide >> 16);
        std::memcpy(text + done, &four, 4);
    }
    return done;
}

/// Takes one character from the front.
static uint32_t TakeCharacter(std::string_view& text) {
    auto byte = [&](size_t i) { return static_cast<uint8_t>(text[i]); };
    uint32_t first = byte(0), character = 0xFFFD;
    size_t size = 1, wanted = first < 0x80   ? 1
                              : first < 0xC2 ? 0
                              : first < 0xE0 ? 2
                              : first < 0xF0 ? 3
                              : first < 0xF5 ? 4
                                             : 0;
    if (wanted == 1) {
        character = first;
    } else if (wanted > 0) {
        static constexpr uint32_t Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
        uint32_t value = first & (0x7Fu >> wanted);
        while (size < wanted && size < text.size() && (byte(size) & 0xC0) == 0x80)
            value = value << 6 | (byte(size++) & 0x3F);
        if (size == wanted && value >= Smallest[wanted] && value <= 0x10FFFF) character = value;
    }
    text.remove_prefix(size);
    return character;
}

size_t Length(std::string_view text) {
    size_t length = 0;
    for (char c : text) length += (c & 0xC0) != 0x80;
    if (length == text.size()) return length;  // no byte goes on with a character
    length = 0;
    while (!text.empty()) length += TakeCharacter(text) > 0xFFFF ? 2 : 1;
    return length;
}

void Write(std::string_view text, std::byte* to) {
    auto put = [&](uint32_t unit) {
        auto value = static_cast<uint16_t>(unit);
        std::memcpy(to, &value, 2);
        to += 2;
    };
    size_t plain = WidenAscii(text, to);
    text.remove_prefix(plain);
    to += 2 * plain;
    while (!text.empty()) {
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
    text.resize(length);
    size_t plain = NarrowAscii(from, length, text.data());
    text.resize(plain);
    for (size_t i = plain; i < length; ++i) {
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
