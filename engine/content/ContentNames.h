#pragma once
#include <string_view>

/// How the game and the content builder tell the kinds of file in a content folder apart.
namespace engine::ContentNames {

/// Whether a file of this name is a scene, a blueprint, a machine or a data asset.
inline bool HoldsThings(std::string_view file) {
    for (std::string_view table : {"icons.json", "sounds.json", "texts.json", "scenes.json", "sprites.json"})
        if (file == table) return false;
    return file.ends_with(".json") && !file.ends_with(".film.json");
}

/// Whether a folder at the top of the content, such as `Languages`, holds files that code opens by their path.
inline bool HoldsPlainFiles(std::string_view folder) { return !folder.empty() && folder[0] >= 'A' && folder[0] <= 'Z'; }

}
