#pragma once
#include <string>
#include "tools/content/Pictures.h"

/// Packs the pictures onto pages and writes these, with one table of all sprites.
void WritePages(const Pictures& pictures, const std::string& folder);
