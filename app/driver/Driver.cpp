#include "app/driver/Driver.h"
#include <iostream>
#include <string>
#include "app/driver/Commands.h"
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Json.h"

using engine::JsonValue;

static constexpr struct {
    std::string_view name;
    JsonValue (*run)(Words& words);
} commands[] = {
    {"step", Commands::Step}, {"settle", Commands::Settle}, {"touch", Commands::Touch},
    {"find", Commands::Find}, {"get", Commands::Get}, {"set", Commands::Set}, {"call", Commands::Call},
    {"room", Commands::Room}, {"scene", Commands::Scene},
    {"pause", Commands::Pause}, {"resume", Commands::Resume}, {"back", Commands::Back}, {"quit", Commands::Quit},
    {"screenshot", Commands::Screenshot}, {"compare", Commands::Compare},
    {"log", Commands::Log}, {"listen", Commands::Listen}, {"events", Commands::Events},
    {"sounds", Commands::Sounds}, {"seed", Commands::Seed}, {"stats", Commands::Stats},
};

static JsonValue Obey(std::string_view line) {
    Words words(line);
    std::string name = words.Next("a command");
    for (auto& command : commands)
        if (command.name == name) {
            JsonValue result = command.run(words);
            if (!words.IsEmpty()) throw std::invalid_argument(name + " does not understand " + words.Rest());
            return result;
        }
    throw std::invalid_argument("unknown command " + name);
}

std::string Driver::Answer(std::string_view line) {
    JsonValue::Map answer{{"ok", {true}}};
    try {
        answer.emplace_back("result", Obey(line));
    } catch (...) {
        answer = {{"ok", {false}}, {"error", {engine::TextOf(std::current_exception())}}};
    }
    return engine::Json::Write(JsonValue{answer});
}

void Driver::Run() {
    Commands::HearLog();
    for (std::string line; !engine::App::IsQuitting() && std::getline(std::cin, line);)
        if (line.find_first_not_of(" \t\r") != line.npos) std::cout << Answer(line) << std::endl;
}
