/*
 * Reads command lines from standard input and answers each with one line of JSON. `Driver::Obey`
 * wraps the result or the error into a map, while the static `Obey` finds the command in the
 * table, waits for a scene if need be, runs it and checks that no words are left. An exception
 * from any of these steps becomes an error answer, so a refused line does not end the loop.
 */
#include "app/driver/Driver.h"
#include <iostream>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "engine/core/Errors.h"
#include "engine/device/App.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/FrameLoop.h"

static constexpr struct {
    std::string_view name;
    void (*run)(Words& words, Answer& answer);
    // Such a command may step the game before it runs, if no scene has a name yet.
    bool needsScene = false;
} commands[] = {
    {"step", Commands::Step},
    {"settle", Commands::Settle},
    {"touch", Commands::Touch},
    {"find", Commands::Find, true},
    {"touchables", Commands::Touchables, true},
    {"receivers", Commands::Receivers, true},
    {"surfaces", Commands::Surfaces, true},
    {"reach", Commands::Reach, true},
    {"gap", Commands::Gap, true},
    {"held", Commands::Held, true},
    {"targets", Commands::Targets, true},
    {"get", Commands::Get, true},
    {"set", Commands::Set, true},
    {"call", Commands::Call, true},
    {"room", Commands::Room, true},
    {"scene", Commands::Scene, true},
    {"pause", Commands::Pause},
    {"resume", Commands::Resume},
    {"back", Commands::Back},
    {"type", Commands::TypeText},
    {"quit", Commands::Quit},
    {"screenshot", Commands::Screenshot, true},
    {"panorama", Commands::Panorama, true},
    {"compare", Commands::Compare, true},
    {"redraw", Commands::Redraw, true},
    {"shape", Commands::Shape, true},
    {"log", Commands::Log},
    {"problems", Commands::Problems},
    {"listen", Commands::Listen, true},
    {"events", Commands::Events},
    {"sounds", Commands::Sounds, true},
    {"record", Commands::Record, true},
    {"watch", Commands::Watch, true},
    {"pictures", Commands::Pictures, true},
    {"seed", Commands::Seed},
    {"stats", Commands::Stats},
    {"memory", Commands::Memory},
};

/// Whoever looks around before the first step means the scene that the game starts with.
static void AwaitFirstScene() {
    // Asked before the loop, which changes the answer: the extra step is due only when the scene
    // was missing at the start.
    bool isMissing = engine::Scenes::Active().Name().empty();
    // Stops waiting after 600 frames, and the command then runs all the same.
    for (int frames = 0; frames < 600 && engine::Scenes::Active().Name().empty(); ++frames) engine::FrameLoop::Step(1);
    if (isMissing) engine::FrameLoop::Step(1);  // its first steps
}

static void Obey(std::string_view line, Answer& answer) {
    Words words(line);
    std::string name = words.Next("a command");
    for (auto& command : commands) {
        if (command.name != name) continue;
        if (command.needsScene) AwaitFirstScene();
        size_t start = answer.text.size();
        command.run(words, answer);
        // Only the command knows how many words it takes, so this comes after it has run; what it
        // did stays done even though the answer is an error.
        if (!words.IsEmpty()) throw std::invalid_argument(name + " does not understand " + words.Rest());
        // The map already has the name `result`, which needs a value after it.
        if (answer.text.size() == start) answer.Null();
        return;
    }
    throw std::invalid_argument("unknown command " + name);
}

std::string Driver::Obey(std::string_view line) {
    Answer answer;
    auto begin = [&](bool isDone, const char* name) {
        answer.BeginMap();
        answer.Name("ok");
        answer.Bool(isDone);
        answer.Name(name);
    };
    try {
        begin(true, "result");
        ::Obey(line, answer);
    } catch (...) {
        // The command may have failed halfway through a list or map, so its text is dropped and
        // the answer begun anew.
        answer = Answer();
        begin(false, "error");
        answer.Text(engine::TextOf(std::current_exception()));
    }
    answer.EndMap();
    return answer.text;
}

void Driver::HearLog() { Commands::HearLog(); }

void Driver::Run() {
    // Quitting is asked before the next line is read; the other way round the loop would wait for
    // input once more after `quit`. std::endl flushes, so that a script at the other end of a pipe
    // gets each answer at once.
    for (std::string line; !engine::App::IsQuitting() && std::getline(std::cin, line);)
        std::cout << Obey(line) << std::endl;
}
