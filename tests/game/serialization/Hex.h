#pragma once
#include <cctype>
#include <cstdio>
#include <string>
#include <string_view>
#include "engine/device/Bytes.h"

/// "0A 00 FF" and back; "|" in between is only for the reader.
inline engine::Bytes FromHex(std::string_view text) {
    engine::Bytes bytes;
    for (size_t i = 0; i + 1 < text.size(); ++i) {
        if (!std::isxdigit(static_cast<unsigned char>(text[i]))) continue;
        bytes.push_back(static_cast<std::byte>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
        ++i;
    }
    return bytes;
}

inline std::string ToHex(const engine::Bytes& bytes) {
    std::string text;
    for (std::byte byte : bytes) {
        char pair[4];
        std::snprintf(pair, sizeof pair, "%02X ", static_cast<unsigned>(byte));
        text += pair;
    }
    if (!text.empty()) text.pop_back();
    return text;
}
