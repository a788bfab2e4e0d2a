#pragma once
#include <string>
#include <vector>

/// Lists everything that a saved object may refer to, with a hash of its content by which several games know
/// the same thing: `BUILT/assets/ResourcesContainer.json`. Pictures and sounds of things that visit other games
/// travel with them. Mistakes are collected, one line each.
void ListAssets(const std::string& content, const std::string& built, std::vector<std::string>& mistakes);
