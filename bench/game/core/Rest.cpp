// What a frame may ask about where a thing can lie, in a room full of toys, against the time that it may take.
#include <benchmark/benchmark.h>
#include <chrono>
#include <vector>
#include "bench/game/Location.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/resting/Sight.h"
#include "game/core/world/ZDRoom.h"

namespace {

void PlacesAmongToys(benchmark::State& state) {
    Location::Play("Home");
    ZDCameraManager& cameras = *ZDCameraManager::Instance();
    cameras.GoToRoom("Living", 0.5f, 0);
    engine::FrameLoop::Step(60);
    const ZDRoom& room = *cameras.CurrentRoom()->room;
    const float left = room.RoomTag.leftLimit + 1, width = room.RoomTag.rightLimit - 1 - left;
    std::vector<ZDDraggableObject*> toys;
    for (int i = 0, count = static_cast<int>(state.range(0)); i < count; ++i) {
        constexpr const char* Names[] = {"Apple", "Watermelon", "Cupcake"};
        SceneObject& toy = Copy(*Assets::Load<SceneObject>(Names[i % 3]), room.SaveHierarchy);
        toy.Get<ZDIdentifier>()->ID = 100000 + i;
        toy.Place().SetWorldPosition({left + width * static_cast<float>(i) / static_cast<float>(count), 1});
        toys.push_back(toy.Get<ZDDraggableObject>());
        toys.back()->BeginDrop();
    }
    engine::FrameLoop::Step(900);  // until all have come to rest
    ZDDraggableObject &thing = *toys[toys.size() / 2], &neighbour = *toys[toys.size() / 2 + 1];
    IRequireOrderAndLayerUpdate* other = &neighbour;
    for (auto _ : state) {
        benchmark::DoNotOptimize(Sight::SeenAt(thing.WorldPosition(), {&other, 1}, thing));
        benchmark::DoNotOptimize(Sight::TakenAt(thing.WorldPosition(), cameras.interactiveLayer));
        benchmark::DoNotOptimize(Sight::IsHiddenForGood(thing));
        benchmark::DoNotOptimize(RollingAside::WayFor(thing));
    }
}
BENCHMARK(PlacesAmongToys)->Arg(150)->Unit(benchmark::kMicrosecond);

void TwoMilliseconds(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    for (auto _ : state)
        for (const auto end = Clock::now() + std::chrono::milliseconds(2); Clock::now() < end;) {
        }
}
BENCHMARK(TwoMilliseconds);

}
