#pragma once
#include <string>
#include <vector>

/// What designers got wrong, one line each, beginning with the file.
using Mistakes = std::vector<std::string>;
