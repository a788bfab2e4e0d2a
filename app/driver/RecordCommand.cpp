#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "engine/audio/Loudspeaker.h"
#include "engine/device/Files.h"

using namespace engine;

static_assert(std::endian::native == std::endian::little, "as the file wants it");

static void WriteWave(const std::string& file, const std::vector<float>& stereo) {
    Bytes bytes(44 + stereo.size() * sizeof(int16_t));
    const auto size = static_cast<uint32_t>(stereo.size() * sizeof(int16_t));
    struct {
        std::array<char, 4> riff{'R', 'I', 'F', 'F'};
        uint32_t rest;
        std::array<char, 8> wave{'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
        uint32_t format = 16;
        uint16_t plain = 1, channels = 2;
        uint32_t rate = 48000, bytesASecond = 48000 * 4;
        uint16_t bytesAFrame = 4, bits = 16;
        std::array<char, 4> data{'d', 'a', 't', 'a'};
        uint32_t size;
    } header{.rest = 36 + size, .size = size};
    static_assert(sizeof header == 44);
    std::memcpy(bytes.data(), &header, sizeof header);
    for (size_t i = 0; i < stereo.size(); ++i) {
        const auto value = static_cast<int16_t>(std::lround(std::clamp(stereo[i], -1.0f, 1.0f) * 32767));
        std::memcpy(&bytes[44 + 2 * i], &value, sizeof value);
    }
    if (size_t slash = file.rfind('/'); slash != file.npos) Files::CreateFolder(file.substr(0, slash));
    Files::Replace(file, bytes);
}

/// Without a file it begins. `pressed` counts the seconds in which everything was turned down to less than half.
void Commands::Record(Words& words, Answer& answer) {
    static Loudspeaker::Recording recording;
    if (words.IsEmpty()) {
        recording = {};
        return Loudspeaker::Record(&recording);
    }
    const std::string file = words.Next("a file");
    if (recording.stereo.empty()) throw std::invalid_argument("nothing has been recorded");
    Loudspeaker::Record(nullptr);
    WriteWave(file, recording.stereo);

    float peak = 0;
    for (float value : recording.stereo) peak = std::max(peak, std::abs(value));
    const auto pressed = std::ranges::count_if(recording.gains, [](float gain) { return gain < 0.5f; });
    answer.BeginMap();
    answer.Name("seconds");
    answer.Float(static_cast<float>(recording.gains.size()) / 60);
    answer.Name("peak");
    answer.Float(peak);
    answer.Name("lowest_gain");
    answer.Float(*std::ranges::min_element(recording.gains));
    answer.Name("pressed");
    answer.Float(static_cast<float>(pressed) / 60);
    answer.EndMap();
    recording = {};
}
