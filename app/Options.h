#pragma once
#include <optional>
#include <string>
#include <vector>

/// How the program was started. Options.cpp says what each option means, as `--help` does.
struct Options {
    bool wantsHelp = false, isFullScreen = false, skipsSplash = false;
    std::string root, game = "game", device;

    bool isDriven = false;
    bool isWatched = false;
    std::string scene, stage, moreContent;
    std::vector<std::string> content;
    std::optional<unsigned> seed;

    bool isCheck = false, listsUnused = false;
    std::string format;
    bool notesFormat = false, givesUpFormat = false;

    /// Throws std::invalid_argument.
    static Options Read(int count, char** arguments);
    static std::string Help();
};
