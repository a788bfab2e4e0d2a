#pragma once
#include <filesystem>
#include <string>

std::string ReadFile(const std::filesystem::path& path);
/// With the folders above it.
void WriteFile(const std::filesystem::path& path, const std::string& content);
