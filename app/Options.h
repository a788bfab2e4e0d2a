#pragma once
#include <optional>
#include <string>
#include <vector>

/// How the program was started.
struct Options {
    bool isDriven = false;             // --drive: obeys lines on standard input; only in development builds
    bool isCheck = false;              // --check: only looks for mistakes in the content and for unsaved fields
    bool listsUnused = false;          // --unused: and lists the component classes that the content does not use
    std::string format;                // --format FILE: only compares what saves hold with what is noted there
    bool notesFormat = false;          // --note: first adds what is new to that file
    bool givesUpFormat = false;        // --give-up: and strikes out what is lost
    std::vector<std::string> content;  // --content DIR: instead of the folder beside the program; earlier ones win
    std::string stage;                 // --stage NAME: a folder of tests/stages in front of it; --scene finds its own
    std::string moreContent;           // --more-content DIR: in front of it
    std::string root;                  // --root DIR: every file that the game writes lies below it
    std::string game = "game";         // --game NAME: this game's own folder there
    std::string scene;                 // --scene NAME: the first one
    std::string device;                // --device FILE: the phone's properties
    bool skipsSplash = false;          // --skip-splash: goes straight to the location
    std::optional<unsigned> seed;      // --seed N: of the shared random generator

    /// Throws std::invalid_argument.
    static Options Read(int count, char** arguments);
};
