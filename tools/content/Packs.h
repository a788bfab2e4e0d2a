#pragma once
#include <filesystem>
#include <vector>
#include "tools/content/Pictures.h"

/// Writes the pack that the game takes room pictures and films from while it runs, `OUT/RuntimeResources/bundlefile`,
/// and the asset that knows its version, `OUT/assets/RuntimeResources.json`.
void WritePack(const std::vector<Picture>& pictures, const std::vector<std::filesystem::path>& filmFiles,
               const std::filesystem::path& out);
