#include "tools/content/Orchestra.h"
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <fluidsynth.h>
#include <fstream>
#include <stdexcept>
#include <vector>
#include "tools/content/WholeFile.h"

static constexpr const char* Instruments = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3";

struct Orchestra::Parts {
    fluid_settings_t* settings = new_fluid_settings();
    fluid_synth_t* library = nullptr;  // only keeps the instruments

    Parts() {
        fluid_settings_setnum(settings, "synth.sample-rate", Rate);
        fluid_settings_setnum(settings, "synth.gain", 0.6);
        fluid_settings_setstr(settings, "player.timing-source", "sample");
        fluid_set_log_function(FLUID_WARN, nullptr, nullptr);  // a synth that gives the instruments back misses them
        library = new_fluid_synth(settings);
        if (fluid_synth_sfload(library, Instruments, 1) == FLUID_FAILED)
            throw std::runtime_error(std::string(Instruments) + " cannot be read");
    }
    ~Parts() {
        delete_fluid_synth(library);
        delete_fluid_settings(settings);
    }
};

Orchestra::Orchestra() = default;
Orchestra::~Orchestra() = default;

long Orchestra::Play(const std::string& abc, const std::string& file) {
    std::string tune = file + ".abc", midi = file + ".mid";
    WriteFile(tune, abc);
    int failed = std::system(("abc2midi '" + tune + "' -silent -o '" + midi + "' >/dev/null").c_str());
    std::filesystem::remove(tune);
    if (failed || !std::filesystem::exists(midi)) throw std::runtime_error("abc2midi cannot read the notes");

    std::lock_guard lock(playing);
    if (!parts) parts = std::make_unique<Parts>();
    // Each tune gets a new one: echo, chorus and dither of the old would go on from where the last tune left them.
    fluid_synth_t* synth = new_fluid_synth(parts->settings);
    fluid_sfont_t* instruments = fluid_synth_get_sfont(parts->library, 0);
    fluid_synth_add_sfont(synth, instruments);
    fluid_player_t* player = new_fluid_player(synth);
    fluid_player_add(player, midi.c_str());
    fluid_player_play(player);
    std::ofstream out(file, std::ios::binary);
    std::vector<int16_t> sound(2 * 64);
    for (int echo = Rate; echo > 0;) {
        if (fluid_player_get_status(player) != FLUID_PLAYER_PLAYING) echo -= 64;
        fluid_synth_write_s16(synth, 64, sound.data(), 0, 2, sound.data(), 1, 2);
        out.write(reinterpret_cast<const char*>(sound.data()), std::streamsize(sound.size() * sizeof(int16_t)));
    }
    constexpr long Beat = 480, Step = Beat / 4;  // ticks of abc2midi, which adds a few to the last bar
    const long ticks = fluid_player_get_total_ticks(player) / Step * Step;
    const long length = std::lround(double(ticks) / Beat * fluid_player_get_midi_tempo(player) * 1e-6 * Rate);
    delete_fluid_player(player);
    fluid_synth_remove_sfont(synth, instruments);
    delete_fluid_synth(synth);
    std::filesystem::remove(midi);
    if (!out.flush()) throw std::runtime_error(file + " cannot be written");
    return length;
}
