/*
 * Turns the command line into an `Options` by way of one table, from which the help text is made
 * as well, so that a new option needs a single entry. `Read` finds the entry by name, steps on to
 * a value if the entry names one, and lets its `take` function store it. Arguments are handled
 * from left to right: a repeated text option keeps its last value, while `--content` collects them
 * all.
 */
#include "app/Options.h"
#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <string_view>
#include "engine/device/App.h"

namespace {
// Accepts only digits that fit an unsigned: `12x` stops at the x, `-1` fails on its sign, and too
// large a number gives an error code. Reading `*end` is valid because a std::string ends in a null
// character, which is where a complete parse stops.
unsigned Number(const std::string& text) {
    unsigned number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || *end) throw std::invalid_argument(text + " is no number");
    return number;
}

struct KnownOption {
    std::string_view name, value, meaning;  // `value` is empty for a switch
    // A plain function pointer, so a lambda in the table must capture nothing.
    void (*take)(Options& options, const std::string& value);
    // When false, `Help` leaves the option out and `Read` refuses it like an unknown one.
    bool isOffered = true;
};

// With the field as a template argument, each option gets a function of its own that fits `take`.
template <auto member> void Switch(Options& options, const std::string&) { options.*member = true; }
template <auto member> void Text(Options& options, const std::string& value) { options.*member = value; }

const KnownOption knownOptions[] = {
    {"--help", "", "shows this list", Switch<&Options::wantsHelp>},
    {"--full-screen", "", "fills the screen; F11 switches", Switch<&Options::isFullScreen>},
    {"--skip-splash", "", "goes straight to the first location", Switch<&Options::skipsSplash>},
    {"--root", "DIR", "keeps every file that the game writes below DIR", Text<&Options::root>},
    {"--game", "NAME", "this game's own folder among those of the device", Text<&Options::game>},
    {"--device", "FILE", "the phone's properties: screen, language, memory...", Text<&Options::device>},
    {"--drive", "", "no window; obeys lines on standard input", Switch<&Options::isDriven>, engine::App::isDevelopment},
    {"--watch", "", "with --drive: draws every step and reads ahead, as for a player", Switch<&Options::isWatched>,
     engine::App::isDevelopment},
    {"--scene", "NAME", "the first scene, of the game or of a test stage", Text<&Options::scene>},
    {"--stage", "NAME", "a folder of tests/stages in front of the content", Text<&Options::stage>},
    {"--content", "DIR", "in place of the game's content; may be repeated, earlier ones win",
     [](Options& options, const std::string& folder) { options.content.push_back(folder); }},
    {"--more-content", "DIR", "in front of the game's content", Text<&Options::moreContent>},
    {"--seed", "N", "of the random numbers",
     [](Options& options, const std::string& seed) { options.seed = Number(seed); }},
    {"--check", "", "only looks for mistakes in the content and for unsaved fields", Switch<&Options::isCheck>},
    {"--unused", "", "checks, and lists the component classes that the content does not use",
     [](Options& options, const std::string&) { options.isCheck = options.listsUnused = true; }},
    {"--format", "FILE", "only compares what saves hold with what FILE notes", Text<&Options::format>},
    {"--note", "", "with --format: first adds what is new to FILE", Switch<&Options::notesFormat>},
    {"--give-up", "", "with --format --note: strikes out what is lost", Switch<&Options::givesUpFormat>},
};
}

Options Options::Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        std::string name = arguments[i];
        auto option = std::ranges::find(knownOptions, name, &KnownOption::name);
        if (option == std::end(knownOptions) || !option->isOffered)
            throw std::invalid_argument("unknown option " + name + "; --help lists them");
        // The next argument is the value whatever it looks like: `--seed --check` hands `--check`
        // to `Number`, which throws.
        if (!option->value.empty() && ++i == count) throw std::invalid_argument(name + " needs a value");
        // For a switch this is still the option's own name, which `Switch` ignores.
        option->take(options, arguments[i]);
    }
    return options;
}

std::string Options::Help() {
    std::string help = "The left mouse button is a finger, Escape the back key. Options:\n";
    for (const KnownOption& option : knownOptions) {
        if (!option.isOffered) continue;
        std::string usage = "  " + std::string(option.name) + " " + std::string(option.value);
        // Pads the usage so that the meanings line up. It would also cut a longer one;
        // `--more-content DIR` takes 20 of the 23 characters, indent included.
        usage.resize(23, ' ');
        help += usage + std::string(option.meaning) + "\n";
    }
    return help;
}
