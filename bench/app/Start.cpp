// From the launch of the game to its first picture, side by side with a program that only opens a window.
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <filesystem>
#include <spawn.h>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

static void Launch(benchmark::State& state, std::vector<std::string> command) {
    const std::string here = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);
    command[0] = here + command[0];
    std::vector<char*> words;
    for (std::string& word : command) words.push_back(word.data());
    words.push_back(nullptr);
    for (auto _ : state) {
        setenv("LD_PRELOAD", (here + "/libend_at_picture.so").c_str(), true);
        pid_t child = 0;
        int status = 1;
        const bool isStarted = posix_spawn(&child, words[0], nullptr, nullptr, words.data(), environ) == 0;
        unsetenv("LD_PRELOAD");
        if (!isStarted || waitpid(child, &status, 0) != child || status != 0) {
            state.SkipWithError(("no picture from " + command[0]).c_str());
            break;
        }
    }
}

static void FirstPicture(benchmark::State& state) {
    std::string folder = std::filesystem::temp_directory_path() / "first-picture-XXXXXX";
    if (!mkdtemp(folder.data())) return state.SkipWithError("no folder");
    Launch(state, {"/../game", "--skip-splash", "--root", folder});
    std::filesystem::remove_all(folder);
}
BENCHMARK(FirstPicture)->Unit(benchmark::kMillisecond)->UseRealTime();

static void FirstPictureOfABareWindow(benchmark::State& state) { Launch(state, {"/bare_window"}); }
BENCHMARK(FirstPictureOfABareWindow)->Unit(benchmark::kMillisecond)->UseRealTime();
