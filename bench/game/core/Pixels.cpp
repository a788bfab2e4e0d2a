// How many pixels are drawn while all rooms rest, against how many change there from one picture to the next.
#include <benchmark/benchmark.h>
#include <memory>
#include <vector>
#include "bench/game/Location.h"
#include "engine/device/Window.h"
#include "engine/render/ChangedPixels.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/DrawQueue.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDRoom.h"

namespace {

using namespace engine;

struct RoomsAtRest {
    double drawn = 0, changed = 0;

    RoomsAtRest() {
        for (const char* location : Location::Names) {
            Location::Play(location);
            Window::Open(1228, 691, true);
            for (const Ref<ZDRoom>& room : std::vector(ZDRoom::rooms)) Watch(*room);
        }
    }

    void Watch(const ZDRoom& room) {
        ZDCameraManager::Instance()->GoToRoom(room.RoomTag, 0.5f, 0);
        FrameLoop::Settle(600);
        FrameLoop::Step(40);
        std::unique_ptr<Texture> before(Screen::Capture());
        for (int i = 0; i < 20; ++i) {
            FrameLoop::Step(1);
            std::unique_ptr<Texture> now(Screen::Capture());
            drawn += static_cast<double>(DrawQueue::DrawnParts().Area());
            changed += static_cast<double>(ChangedPixels(*before, *now));
            before = std::move(now);
        }
    }

    static const RoomsAtRest& All() {
        static const RoomsAtRest all;
        return all;
    }
};

void PixelsDrawn(benchmark::State& state) {
    for (auto _ : state) state.counters["pixels"] = RoomsAtRest::All().drawn;
}
void PixelsChanged(benchmark::State& state) {
    for (auto _ : state) state.counters["pixels"] = RoomsAtRest::All().changed;
}
BENCHMARK(PixelsDrawn);
BENCHMARK(PixelsChanged);

}
