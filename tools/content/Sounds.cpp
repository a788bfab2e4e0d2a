#include "tools/content/Sounds.h"
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include "tools/content/Orchestra.h"

using nlohmann::json;
namespace fs = std::filesystem;

namespace {

constexpr const char* Samples = "/usr/share/sonic-pi/samples/";

void Run(const std::string& command) {
    std::string complaint;
    FILE* pipe = popen((command + " 2>&1").c_str(), "r");
    if (!pipe) throw std::runtime_error("cannot start " + command);
    char line[256];
    while (std::fgets(line, sizeof line, pipe)) complaint += line;
    if (pclose(pipe) != 0) throw std::runtime_error(command + "\n" + complaint);
}

std::string Quote(const std::string& text) { return "'" + text + "'"; }

/// The source as an input for sox: it may be a command of its own.
std::string Input(const json& source, Orchestra& orchestra, const std::string& played, bool inStereo) {
    std::string input, effects = source.value("effects", "");
    if (source.contains("sample")) {
        std::string path = Samples + source["sample"].get<std::string>() + ".flac";
        if (!fs::exists(path)) throw std::runtime_error("no sample " + source["sample"].dump());
        input = path + " -p";
    } else if (source.contains("synth")) {
        input = "-n -r 48000 -p synth " + source["synth"].get<std::string>();
    } else if (source.contains("notes")) {
        int program = source.value("program", 0);
        std::string instrument = program < 0 ? "%%MIDI channel 10" : "%%MIDI program " + std::to_string(program);
        orchestra.Play("X:1\nM:4/4\nL:1/16\nQ:1/4=120\nK:C\n" + instrument + "\n" + source["notes"].get<std::string>() +
                           "|\n",
                       played);
        input = Orchestra::Format + Quote(played) + " -p";
    } else if (source.contains("score")) {
        orchestra.Play(source["score"].get<std::string>(), played);
        auto samples = std::to_string(long(source.at("loop").get<double>() * Orchestra::Rate)) + "s";
        input = Orchestra::Format + Quote(played) + " -p trim " + samples + " " + samples;
    } else {
        throw std::runtime_error("a source needs a sample, synth, notes or score");
    }
    return "\"|sox " + input + " " + effects + (inStereo ? " channels 2" : "") + " rate 48000\"";
}

}

void MakeSound(const std::string& recipeText, Orchestra& orchestra, const std::string& file) {
    const json recipe = json::parse(recipeText);
    std::string inputs;
    std::vector<std::string> played;
    // Instruments play in stereo. Mixed with them, a single channel would be heard on the left only.
    bool inStereo = std::any_of(recipe.begin(), recipe.end(), [](const json& source) {
        return source.contains("notes") || source.contains("score");
    });
    for (const json& source : recipe) {
        played.push_back(file + std::to_string(played.size()) + ".raw");
        inputs += Input(source, orchestra, played.back(), inStereo) + " ";
    }
    std::string peak = std::to_string(recipe.empty() ? -3 : recipe[0].value("peak", -3));
    Run("sox " + std::string(recipe.size() > 1 ? "-m " : "") + inputs + "-C 5 " + Quote(file) + " gain -n " + peak);
    for (const std::string& sound : played) fs::remove(sound);
}
