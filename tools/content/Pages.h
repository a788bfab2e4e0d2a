#pragma once
#include <filesystem>
#include <string>
#include <vector>
#include "tools/content/Pictures.h"

/// Packs the pictures onto the page `NAME.png`, and what does not fit onto `NAME.2.png` and so on. Writes these
/// into the folder, with their part of the table of sprites, `sprites.json`.
void WritePages(const std::string& name, const std::vector<Picture>& pictures, const std::filesystem::path& folder);
