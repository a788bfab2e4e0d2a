#pragma once
#include <cstddef>
#include <string>
#include <string_view>

/// Saves hold texts in UTF-16, the program holds them in UTF-8. Half a pair of UTF-16 survives the way there
/// and back; bytes that are no UTF-8 become U+FFFD.
namespace Utf16 {

size_t Length(std::string_view text);              // in units of two bytes
void Write(std::string_view text, std::byte* to);  // little-endian; there is room for all
void Read(const std::byte* from, size_t length, std::string& text);

}
