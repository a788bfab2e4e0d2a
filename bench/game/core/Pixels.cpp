// How much of the screen is drawn while all rooms rest, against what changes there from one picture to the next. Both
// count pixels, not time: see `compare`.
#include <algorithm>
#include <benchmark/benchmark.h>
#include <cstring>
#include <memory>
#include "bench/game/Location.h"
#include "engine/device/Window.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/DrawQueue.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDRoom.h"

namespace {

using namespace engine;

/// In whole squares: a leaf that sways changes few pixels, and nobody can draw only those.
double ChangedPixels(const Texture& a, const Texture& b) {
    constexpr int Side = 32;
    int changed = 0;
    for (int y = 0; y < a.Height(); y += Side)
        for (int x = 0; x < a.Width(); x += Side) {
            const int width = std::min(Side, a.Width() - x), height = std::min(Side, a.Height() - y);
            bool isSame = true;
            for (int row = y; row < y + height && isSame; ++row) {
                const size_t at = (static_cast<size_t>(row) * a.Width() + x) * 4;
                isSame = std::memcmp(&a.Bytes()[at], &b.Bytes()[at], width * 4) == 0;
            }
            if (!isSame) changed += width * height;
        }
    return changed;
}

struct Pixels {
    double drawn = 0, changed = 0;

    Pixels() {
        for (const char* location : Location::Names) {
            Location::Play(location);
            Window::Open(1228, 691, true);
            for (const Ref<ZDRoom>& room : std::vector(ZDRoom::rooms)) Rest(*room);
        }
    }

    void Rest(const ZDRoom& room) {
        ZDCameraManager::Instance()->GoToRoom(room.RoomTag, 0.5f, 0);
        FrameLoop::Settle(600);
        FrameLoop::Step(40);
        std::unique_ptr<Texture> last(Screen::Capture());
        for (int i = 0; i < 20; ++i) {
            const int pictures = Screen::LastStats().pictures;
            FrameLoop::Step(1);
            std::unique_ptr<Texture> next(Screen::Capture());
            if (Screen::LastStats().pictures > pictures) drawn += static_cast<double>(DrawQueue::DrawnParts().Area());
            changed += ChangedPixels(*last, *next);
            last = std::move(next);
        }
    }

    static const Pixels& OfAllRooms() {
        static const Pixels pixels;
        return pixels;
    }
};

void PixelsDrawn(benchmark::State& state) {
    for (auto _ : state) state.counters["pixels"] = Pixels::OfAllRooms().drawn;
}
void PixelsChanged(benchmark::State& state) {
    for (auto _ : state) state.counters["pixels"] = Pixels::OfAllRooms().changed;
}
BENCHMARK(PixelsDrawn);
BENCHMARK(PixelsChanged);

}
