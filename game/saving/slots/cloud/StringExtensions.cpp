#include "game/saving/slots/cloud/StringExtensions.h"
#include <cstdint>
#include <stdexcept>

namespace {
constexpr std::string_view base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string SaveSystem::StringExtensions::Base64Encode(std::string_view text) {
    std::string encoded;
    uint32_t bits = 0;
    int count = 0;
    for (char byte : text) {
        bits = bits << 8 | static_cast<unsigned char>(byte);
        for (count += 8; count >= 6; count -= 6) encoded += base64Digits[bits >> (count - 6) & 63];
    }
    if (count > 0) encoded += base64Digits[bits << (6 - count) & 63];
    while (encoded.size() % 4 != 0) encoded += '=';
    return encoded;
}

std::string SaveSystem::StringExtensions::Base64Decode(std::string_view encoded) {
    std::string text;
    uint32_t bits = 0;
    int count = 0;
    for (char digit : encoded.substr(0, encoded.find_last_not_of('=') + 1)) {
        size_t value = base64Digits.find(digit);
        if (value == base64Digits.npos) throw std::invalid_argument("This is no Base64 text");
        bits = bits << 6 | static_cast<uint32_t>(value);
        count += 6;
        if (count < 8) continue;
        count -= 8;
        text += static_cast<char>(bits >> count);
    }
    return text;
}
