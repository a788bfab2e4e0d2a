#pragma once
#include <string>
#include <string_view>

/// Base64 in the standard alphabet, with padding.
namespace SaveSystem::StringExtensions {
std::string Base64Encode(std::string_view text);
std::string Base64Decode(std::string_view encoded);  // throws at a character that does not belong
}
