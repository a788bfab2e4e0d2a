#pragma once
#include <filesystem>
#include <vector>
#include "tools/content/Pictures.h"

/// Another content, another text.
std::string VersionOf(const std::string& content);

/// One file as `ResourceBundle` reads it.
std::string PackOf(const std::vector<Picture>& pictures, const std::vector<std::filesystem::path>& filmFiles,
                   const std::vector<std::filesystem::path>& blueprintFiles);

/// Writes the pack that the game takes room pictures and films from while it runs, `OUT/RuntimeResources/bundlefile`,
/// and the asset that knows its version, `OUT/assets/RuntimeResources.json`.
void WritePack(const std::vector<Picture>& pictures, const std::vector<std::filesystem::path>& filmFiles,
               const std::filesystem::path& out);
