#pragma once
#include <filesystem>
#include <functional>
#include "tools/content/AssetList.h"
#include "tools/content/BuiltFolder.h"
#include "tools/content/Sources.h"

class Cache;
class IconSet;
class Orchestra;

/// Turns one content folder into what the game reads: a cached step for each page, sound and film, a few at a time.
class Build {
public:
    struct Tools {
        const Cache& cache;
        const IconSet& icons;
        Orchestra& orchestra;
    };

    /// The game's own content.
    Build(const Tools& tools, const std::filesystem::path& from, const std::filesystem::path& to, Mistakes& mistakes);
    /// A test stage. The game reads it in front of its own content, so its tables list the things of both.
    Build(const Build& game, const std::filesystem::path& from, const std::filesystem::path& to);

private:
    using Path = std::filesystem::path;
    struct Step {
        std::string label;  // printed when it is not found in the cache
        std::vector<std::string> inputs;
        std::function<void(const Path&)> make;
        std::function<void(const Path&)> take;  // never two at once
    };

    Tools tools;
    Mistakes& mistakes;
    const Build* game = nullptr;
    Path root;
    Sources sources;
    BuiltFolder out;
    AssetList assets;
    std::map<std::string, Path> soundFiles;
    std::map<std::string, std::string> servedVersions;  // by key

    void Run();
    void RunSteps(const std::vector<Step>& steps);
    Step PageStep(const std::string& page, const std::vector<std::string>& names);
    Step SoundStep(const std::string& name, const SoundSource& sound);
    Step FilmStep(const std::string& name, const FilmSource& film);
    Step PackStep();
    Step ServedStep(const std::string& key, const ServedSource& source);
    /// These pictures, of this folder or else the game's. Adds them to the inputs of the step.
    std::vector<const PictureSource*> UsePictures(const std::vector<std::string>& names, Step& step) const;
    void Serve(const std::string& key, const std::string& content);
    void WriteServiceIndex();
    void ReadThings();
    void WriteTables();
    void WriteLanguages();
    void WriteSceneList();
};
