#pragma once
#include <memory>
#include <mutex>
#include <string>

/// Plays tunes written in ABC. Its instruments take a second to load, so there is one orchestra for all.
class Orchestra {
public:
    static constexpr int Rate = 48000;
    static constexpr const char* Format = "-t raw -r 48000 -e signed -b 16 -c 2 ";  // of its files, for sox

    Orchestra();
    ~Orchestra();
    /// Returns how many frames the notes take, from bar to bar. The file is longer, by their echo.
    long Play(const std::string& abc, const std::string& file);

private:
    struct Parts;
    std::unique_ptr<Parts> parts;
    std::mutex playing;
};
