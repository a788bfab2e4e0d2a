// What a frame costs the main thread while a whole location is loaded, against one with only the room in view.
// The argument is the location's number.
#include <benchmark/benchmark.h>
#include "bench/game/Location.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDRoom.h"

namespace {

constexpr const char* Rooms[] = {"Kitchen", "Ballroom", "Fair", "KitchenRoom", "Glade"};

void MeasureFrame(benchmark::State& state, bool isWhole) {
    Location::Play(Location::Names[state.range(0)]);
    ZDCameraManager::Instance()->GoToRoom(Rooms[state.range(0)], 0.5f, 0);
    engine::FrameLoop::Step(60);
    if (!isWhole)
        for (const Ref<ZDRoom>& room : std::vector(ZDRoom::rooms))
            if (!room->IsInThisRoom(nullptr)) DestroyNow(&room->Owner());
    if (isWhole != (ZDRoom::rooms.size() > 1)) state.SkipWithError("these are not the rooms");
    engine::FrameLoop::Step(60);
    for (auto _ : state) engine::FrameLoop::Step(1);
}

void FrameOfALocation(benchmark::State& state) { MeasureFrame(state, true); }
void FrameOfARoom(benchmark::State& state) { MeasureFrame(state, false); }
BENCHMARK(FrameOfALocation)->DenseRange(0, 4)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameOfARoom)->DenseRange(0, 4)->Unit(benchmark::kMicrosecond);

}
