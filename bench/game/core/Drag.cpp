// What a frame costs in which a finger drags something, in a small and in a crowded room. Drawing does not count.
#include <benchmark/benchmark.h>
#include <cmath>
#include <filesystem>
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Fingers.h"
#include "engine/device/Window.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/FrameStep.h"
#include "engine/scene/frame/Steps.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"

namespace {
using namespace engine;

/// Toys far to both sides of the living room, half of them on the floor, half on shelves. Two stand on each unit,
/// however many there are.
void Fill(int count) {
    static constexpr const char* names[] = {"Ball", "Bear", "Cup", "HeavyBox", "Pillow", "Hat", "Spoon", "WobbleToy"};
    float middle = 34, left = middle - static_cast<float>(count) / 4;
    for (int i = 0; i < count; ++i) {
        float x = left + static_cast<float>(i) / 2;
        if (i % 12 == 0)
            for (float y : {0.f, 4.f}) Copy(*Assets::Load<SceneObject>("Shelf"), {x + 3, y, 0}, {});
        SceneObject& toy = *Assets::Load<SceneObject>(names[i / 2 % std::size(names)]);
        toy.Get<ZDIdentifier>()->ID = 100000 + i;
        SceneObject& copy = Copy(toy, {x, i % 2 ? 4.1f : 0.5f, 0}, {});
        if (i % 2) copy.Get<Body>()->SetBodyType(BodyType::Dynamic);
    }
}

void DragInARoom(benchmark::State& state) {
    static bool isOpen = (Device::Start({}), Window::Open(1920, 1080, true), true);
    (void)isOpen;
    Files::UseRoot(std::filesystem::temp_directory_path() / "drag-in-a-room", "game");
    Stages::Use("showcase");
    Scenes::Load("Showcase");
    FrameLoop::Step(60);
    Fill(static_cast<int>(state.range(0)));
    auto cameras = ZDCameraManager::Instance();
    cameras->GoToRoom("Living", 0.5f, 0);
    FrameLoop::Step(900);  // until all have come to rest

    auto feed = [&](FingerAction action, Vec2 world) { Fingers::Feed({0, action, world, true}); };
    feed(FingerAction::Down, {34.1f, 1});
    FrameLoop::Step(30);
    if (cameras->GetNumberOfInputs() != 1) state.SkipWithError("holds nothing");
    FrameStep undrawn = FrameLoop::Default();
    std::erase_if(undrawn.steps, [](const FrameStep& step) { return std::string_view(step.name) == "Drawing"; });
    FrameLoop::Install(undrawn);
    float time = 0;
    for (auto _ : state) {
        time += 0.05f;
        feed(FingerAction::Move, {34 + 6 * std::sin(time), 4 + 3 * std::sin(time * 1.3f)});
        FrameLoop::Step(1);
    }
    if (cameras->GetNumberOfInputs() != 1) state.SkipWithError("lost it");
    FrameLoop::Install(FrameLoop::Default());
    Fingers::CancelAll();
    Steps::DestroyEverything();
}
BENCHMARK(DragInARoom)->Arg(512)->Arg(8192)->Unit(benchmark::kMicrosecond);

}
