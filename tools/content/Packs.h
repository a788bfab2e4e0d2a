#pragma once
#include <string>
#include "tools/content/Pictures.h"

/// Writes the pack that the game takes room pictures from while it runs, `OUT/FOLDER/bundlefile`, and the asset
/// that knows its version, `OUT/assets/FOLDER.json`. `folder` is the pictures' own.
void WritePack(const Pictures& pictures, const std::string& folder, const std::string& out);
