#pragma once
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include "tools/content/Mistakes.h"

/// Everything that a saved object may refer to, by name, each with the JSON that says what it is like.
struct AssetList {
    using Table = std::map<std::string, std::shared_ptr<const nlohmann::json>>;
    Table sprites, sounds, films, things;

    /// The asset `ResourcesContainer`. It gives each entry a hash of its content, by which several games know the same
    /// thing. Pictures and sounds of things that visit other games are marked to travel with them.
    std::string Text(Mistakes& mistakes) const;
};
