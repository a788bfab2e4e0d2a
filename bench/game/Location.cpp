#include "bench/game/Location.h"
#include <string>
#include <unistd.h>
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Window.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/FrameLoop.h"

namespace {
/// The device, and its folder until the process ends.
struct Ground {
    std::string root = "/dev/shm/location-" + std::to_string(getpid());  // in memory: no disk slows a measurement

    Ground() {
        engine::Device::Start({});
        engine::Window::Open(320, 180, true);
        engine::Files::UseRoot(root, "game");
    }
    ~Ground() { engine::Files::DeleteFolder(root); }
};
}

void Location::Play(const char* scene) {
    static Ground ground;
    engine::Ref<engine::SceneLoad> load = engine::Scenes::Load(scene);
    while (load && !load->IsDone()) engine::FrameLoop::Step(1);
    engine::FrameLoop::Step(10);
}
