#include "app/Options.h"
#include <charconv>
#include <stdexcept>
#include <string_view>
#include "engine/device/App.h"

static unsigned Number(const std::string& text) {
    unsigned number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || *end) throw std::invalid_argument(text + " is no number");
    return number;
}

Options Options::Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        std::string_view option = arguments[i];
        auto value = [&]() -> std::string {
            if (++i == count) throw std::invalid_argument(std::string(option) + " needs a value");
            return arguments[i];
        };
        if (engine::App::isDevelopment && option == "--drive") options.isDriven = true;
        else if (option == "--check") options.isCheck = true;
        else if (option == "--unused") options.isCheck = options.listsUnused = true;
        else if (option == "--format") options.format = value();
        else if (option == "--note") options.notesFormat = true;
        else if (option == "--give-up") options.givesUpFormat = true;
        else if (option == "--content") options.content.push_back(value());
        else if (option == "--stage") options.stage = value();
        else if (option == "--more-content") options.moreContent = value();
        else if (option == "--root") options.root = value();
        else if (option == "--game") options.game = value();
        else if (option == "--scene") options.scene = value();
        else if (option == "--device") options.device = value();
        else if (option == "--skip-splash") options.skipsSplash = true;
        else if (option == "--seed") options.seed = Number(value());
        else throw std::invalid_argument("unknown option " + std::string(option));
    }
    return options;
}
