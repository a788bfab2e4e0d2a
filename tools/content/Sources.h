#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>
#include "tools/content/Mistakes.h"

/// A picture that is still to be drawn. Its look depends on nothing but `text` and the icon set.
struct PictureSource {
    std::string name, place;
    std::string text;  // a complete drawing, or an entry of icons.json
    bool isIcon = false;
};

/// A sound that is still to be mixed. The recipe is JSON and holds the notes of its scores.
struct SoundSource {
    std::string place, recipe;
};

struct FilmSource {
    std::string place, text;
};

/// One file of the content service: a picture, a bundle of pictures and blueprints, or a record.
struct ServedSource {
    std::vector<PictureSource> pictures;
    std::vector<std::filesystem::path> blueprints;
    std::string record;
};

/// What a content folder holds, sorted by kind as content/README.md describes it.
struct Sources {
    /// `pagePrefix` keeps the pages of a test stage apart from those of the game; `symbolFiles` apply to all drawings.
    Sources(const std::filesystem::path& root, const std::string& pagePrefix,
            const std::vector<std::filesystem::path>& symbolFiles, Mistakes& mistakes);

    std::map<std::string, std::vector<std::string>> pages;  // the names of the pictures on each
    std::map<std::string, PictureSource> pictures;          // also those of films and of the pack
    std::vector<std::string> packedPictures;
    std::vector<std::filesystem::path> packedFilms;
    std::map<std::string, SoundSource> sounds;
    std::map<std::string, FilmSource> films;
    std::map<std::string, ServedSource> served;                       // by key
    std::map<std::string, std::map<std::string, std::string>> texts;  // by key, then language
    std::map<std::string, std::filesystem::path> things;              // scenes, blueprints, machines and data assets
};
