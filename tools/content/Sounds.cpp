#include "tools/content/Sounds.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include "tools/content/Loudness.h"
#include "tools/content/Orchestra.h"
#include "tools/content/WholeFile.h"

using nlohmann::json;
namespace fs = std::filesystem;

namespace {

constexpr const char* Samples = "/usr/share/sonic-pi/samples/";
constexpr const char* Sox = "sox -R ";  // draws the same noise, dither and serial numbers each time

/// Decibels, by the measure of `Loudness`. What plays on and on lies well below what answers a finger, and things land
/// a little softer: a child has ten fingers, and what they let go together has to fit into the loudspeaker.
constexpr double EffectLevel = -17, LandingLevel = -21, TuneLevel = -21, LoopLevel = -26;
constexpr double HighestPeak = -3;  // room for what the compression adds
constexpr double MostMissing = 12;  // below its level: short clicks reach their peak first
constexpr float Silent = 1e-4f;     // what sources hum by themselves

void Run(const std::string& command) {
    std::string complaint;
    FILE* pipe = popen((command + " 2>&1").c_str(), "r");
    if (!pipe) throw std::runtime_error("cannot start " + command);
    char line[256];
    while (std::fgets(line, sizeof line, pipe)) complaint += line;
    if (pclose(pipe) != 0) throw std::runtime_error(command + "\n" + complaint);
    if (complaint.find("clipped") != std::string::npos)
        throw std::runtime_error("its effects make it so loud that it clips");
}

std::string Quote(const std::string& text) { return "'" + text + "'"; }

/// The source as an input for sox: it may be a command of its own. All begin quietly, or filters would clip them.
std::string Input(const json& source, Orchestra& orchestra, const std::string& played, int channels) {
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
        // Its notes are there twice. The second time starts with the echo of the first, so it loops without a gap.
        auto samples = std::to_string(orchestra.Play(source["score"].get<std::string>(), played) / 2) + "s";
        input = Orchestra::Format + Quote(played) + " -p trim " + samples + " " + samples;
    } else {
        throw std::runtime_error("a source needs a sample, synth, notes or score");
    }
    return "\"|" + (Sox + input) + " gain -12 " + effects + " channels " + std::to_string(channels) + " rate 48000\"";
}

Waves ReadWaves(const std::string& file, int channels) {
    const std::string bytes = ReadFile(file);
    Waves sound{std::vector<float>(bytes.size() / sizeof(float)), channels};
    std::memcpy(sound.samples.data(), bytes.data(), sound.samples.size() * sizeof(float));
    return sound;
}

float HighestValue(const Waves& sound) {
    float highest = 0;
    for (float value : sound.samples) highest = std::max(highest, std::abs(value));
    return highest;
}

/// Instruments echo long after they can be heard.
void CutSilentEnd(Waves& sound) {
    const float silent = HighestValue(sound) / 1000;
    const auto last = std::find_if(sound.samples.rbegin(), sound.samples.rend(),
                                   [silent](float value) { return std::abs(value) > silent; });
    const auto end = static_cast<size_t>(sound.samples.rend() - last), channels = static_cast<size_t>(sound.channels);
    sound.samples.resize((end + channels - 1) / channels * channels);
}

/// A step from the end to the beginning would click at each turn, so both bend towards each other for 10 ms.
void JoinEnds(Waves& sound) {
    const auto channels = static_cast<size_t>(sound.channels), count = sound.samples.size();
    const size_t bend = std::min<size_t>(480 * channels, count / 2 / channels * channels);
    for (size_t channel = 0; channel < channels && bend > 0; ++channel) {
        const float step = sound.samples[channel] - sound.samples[count - channels + channel];
        for (size_t i = 0; i < bend; i += channels) {
            const float share = 0.5f * step * (1 - static_cast<float>(i) / static_cast<float>(bend));
            sound.samples[i + channel] -= share;
            sound.samples[count - channels - i + channel] += share;
        }
    }
}

}

void MakeSound(const std::string& recipeText, SoundKind kind, Orchestra& orchestra, const std::string& file) {
    const json recipe = json::parse(recipeText);
    const auto has = [&recipe](const char* kind) {
        return std::any_of(recipe.begin(), recipe.end(), [kind](const json& source) { return source.contains(kind); });
    };
    const bool isTune = has("score"), hasNotes = has("notes"), loops = kind == SoundKind::Loop;
    const int channels = isTune || hasNotes ? 2 : 1;  // instruments play in stereo
    std::string inputs;
    std::vector<std::string> played;
    for (const json& source : recipe) {
        played.push_back(file + std::to_string(played.size()) + ".raw");
        inputs += Input(source, orchestra, played.back(), channels) + " ";
    }
    const std::string mix = file + ".mix";
    const std::string format = "-t f32 -r 48000 -c " + std::to_string(channels) + " " + Quote(mix) + " ";
    Run(Sox + std::string(recipe.size() > 1 ? "-m " : "") + inputs + format +
        (isTune ? "" : "highpass 60"));  // deeper noise only takes room from what is heard
    for (const std::string& sound : played) fs::remove(sound);

    Waves sound = ReadWaves(mix, channels);
    if (loops || isTune) JoinEnds(sound);
    else if (hasNotes) CutSilentEnd(sound);
    const float highest = HighestValue(sound);
    if (highest < Silent) throw std::runtime_error("it is silent");
    const Loudness loudness(sound);
    const double level = recipe.empty() ? 0 : recipe[0].value("level", 0.0);
    const double gain =
        level + (loops    ? LoopLevel - loudness.onAverage
                 : isTune ? TuneLevel - loudness.onAverage
                          : (kind == SoundKind::Landing ? LandingLevel : EffectLevel) - loudness.atMost);
    const double room = HighestPeak - 20 * std::log10(highest);
    if (!(gain - room < MostMissing))
        throw std::runtime_error("it stays too faint beside other sounds, because a few peaks stand out");
    WriteFile(mix, {reinterpret_cast<const char*>(sound.samples.data()), sound.samples.size() * sizeof(float)});
    Run(Sox + format + "-C 5 " + Quote(file) + " gain " + std::to_string(std::min(gain, room)) +
        (loops || isTune ? "" : " fade t 0.001 -0 0.003"));
    fs::remove(mix);
}
