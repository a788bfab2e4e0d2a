#include <algorithm>
#include <cstdio>
#include <exception>
#include <malloc.h>
#include <optional>
#include <random>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>
#include "app/Desktop.h"
#include "app/FormatCheck.h"
#include "app/Options.h"
#include "app/driver/Driver.h"
#include "engine/audio/Loudspeaker.h"
#include "engine/content/ContentCheck.h"
#include "engine/content/ContentFile.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/LogOutput.h"
#include "engine/core/Random.h"
#include "engine/core/Type.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/LockFile.h"
#include "engine/device/Window.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stages.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/Workers.h"
#include "game/runtime/boot/LoadGameBasePrepareRuntimeResources.h"

using namespace engine;

/// The test stage that the options ask for; empty for the game itself.
static std::string StageFor(const Options& options) {
    if (!options.stage.empty() || !options.content.empty()) return options.stage;
    const std::vector<std::string>& scenes = ContentFile::SceneNames();
    return options.scene.empty() || std::ranges::count(scenes, options.scene) ? "" : Stages::Holding(options.scene);
}

/// Each in a process of its own, because stages may use the same names and loaded content stays.
static bool AreStagesSound() {
    bool areSound = true;
    for (const std::string& stage : Stages::Names()) {
        const pid_t child = fork();
        if (child == 0) {
            Stages::Use(stage);
            _exit(ContentCheck::Run() ? 1 : 0);
        }
        int status = 0;
        if (child > 0 && waitpid(child, &status, 0) == child && status == 0) continue;
        std::fprintf(stderr, "The stage %s does not pass the check\n", stage.c_str());
        areSound = false;
    }
    return areSound;
}

/// Two windows would save over each other's play. The system drops the lock however this one ends.
static void RequireOnlyWindow() {
    static std::optional<LockFile> lock;
    try {
        lock.emplace(Files::Persistent() + "/window.lock").Lock();
    } catch (const LockBusy&) {
        throw std::runtime_error("The game is open already");
    } catch (const FileError& error) {
        Log::Warning(error.what());  // a full disk keeps nobody from playing
    }
}

static int Play(const Options& options) {
    if (options.wantsHelp) return std::fputs(Options::Help().c_str(), stdout) < 0;
    Types::Complete();
    if (!options.content.empty()) Files::UseContentFolders(options.content);
    const std::string stage = StageFor(options);
    if (!stage.empty()) Stages::Use(stage);
    if (options.isCheck) Log::PrintOnlyMistakes();
    const bool checksStages =
        options.isCheck && stage.empty() && options.content.empty() && options.moreContent.empty();
    const bool areStagesSound = !checksStages || AreStagesSound();
    if (!options.moreContent.empty()) {
        std::vector<std::string> folders = Files::ContentFolders();
        folders.insert(folders.begin(), options.moreContent);
        Files::UseContentFolders(folders);
    }
    if (options.isCheck)
        return ContentCheck::Run(options.listsUnused) || !areStagesSound || FormatCheck::Fields() ? 1 : 0;
    if (!options.format.empty()) return FormatCheck::Compare(options) ? 1 : 0;
    Files::UseRoot(options.root, options.game);
    Files::UseCopyIfReadOnly();
    if (!options.isDriven) RequireOnlyWindow();
    App::isDriven = options.isDriven;
    App::isWatched = !options.isDriven || options.isWatched;
#ifdef DEVELOPMENT
    if (options.isDriven) Driver::HearLog();
#endif
    Device::Start(options.device);
    if (options.device.empty()) Device::Current().language = Desktop::Language();
    SeedChance(options.seed ? *options.seed : options.isDriven ? 1 : std::random_device()());
    const std::vector<std::string>& scenes = ContentFile::SceneNames();  // the first one leads to the second
    std::string scene = options.scene.empty() ? scenes.at(options.skipsSplash && scenes.size() > 1) : options.scene;
    if (!Scenes::Load(scene)) throw std::invalid_argument("there is no scene " + scene);
    Vec2 screen = Device::Current().screen;  // the window opens while workers read the scene
    Window::Open(static_cast<int>(screen.x), static_cast<int>(screen.y), options.isDriven);
    if (!options.isDriven) {
        Desktop::DressWindow();
        Window::SetFullScreen(options.isFullScreen);
        Loudspeaker::Open();
    }
    if (options.skipsSplash || !options.scene.empty()) LoadGameBasePrepareRuntimeResources::RunWithoutBoot();
#ifdef DEVELOPMENT
    if (options.isDriven) Driver::Run();
    else
#endif
        FrameLoop::Run();
    Steps::DestroyEverything();
    FrameLoop::FinishWork();
    return 0;
}

int main(int count, char** arguments) {
    // Pages and tunes go back to the system when they are freed. Left alone, the C library raises this limit to
    // their size and then keeps them, once for each thread.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    try {
        return Play(Options::Read(count, arguments));
    } catch (...) {
        std::fprintf(stderr, "%s\n", TextOf(std::current_exception()).c_str());
        Workers::Finish();  // one may be reading the first scene
        return 1;
    }
}
