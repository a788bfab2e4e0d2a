#include "app/driver/Driver.h"
#include <iostream>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "engine/core/Errors.h"
#include "engine/device/App.h"

static constexpr struct {
    std::string_view name;
    void (*run)(Words& words, Answer& answer);
} commands[] = {
    {"step", Commands::Step}, {"settle", Commands::Settle}, {"touch", Commands::Touch},
    {"find", Commands::Find}, {"get", Commands::Get}, {"set", Commands::Set}, {"call", Commands::Call},
    {"room", Commands::Room}, {"scene", Commands::Scene},
    {"pause", Commands::Pause}, {"resume", Commands::Resume}, {"back", Commands::Back}, {"quit", Commands::Quit},
    {"screenshot", Commands::Screenshot}, {"compare", Commands::Compare},
    {"log", Commands::Log}, {"listen", Commands::Listen}, {"events", Commands::Events},
    {"sounds", Commands::Sounds}, {"seed", Commands::Seed}, {"stats", Commands::Stats},
};

static void Obey(std::string_view line, Answer& answer) {
    Words words(line);
    std::string name = words.Next("a command");
    for (auto& command : commands) {
        if (command.name != name) continue;
        size_t start = answer.text.size();
        command.run(words, answer);
        if (!words.IsEmpty()) throw std::invalid_argument(name + " does not understand " + words.Rest());
        if (answer.text.size() == start) answer.Null();
        return;
    }
    throw std::invalid_argument("unknown command " + name);
}

std::string Driver::Obey(std::string_view line) {
    Answer answer;
    auto begin = [&](bool isDone, const char* name) { answer.BeginMap(), answer.Name("ok"), answer.Bool(isDone), answer.Name(name); };
    try {
        begin(true, "result");
        ::Obey(line, answer);
    } catch (...) {
        answer = Answer();
        begin(false, "error");
        answer.Text(engine::TextOf(std::current_exception()));
    }
    answer.EndMap();
    return answer.text;
}

void Driver::HearLog() { Commands::HearLog(); }

void Driver::Run() {
    for (std::string line; !engine::App::IsQuitting() && std::getline(std::cin, line);)
        if (line.find_first_not_of(" \t\r") != line.npos) std::cout << Obey(line) << std::endl;
}
