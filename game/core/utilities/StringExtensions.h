#pragma once
#include <cstdint>
#include <string_view>

/// Numbers for names, of their UTF-16 units, which differ from the bytes beyond ASCII.
namespace StringExtensions {
int32_t GetInt32Hash(std::string_view text);
int64_t GetInt64Hash(std::string_view text);
}
