// A touch among many colliders, side by side with Chipmunk, and a frame of dragging in small and large rooms.
#include <array>
#include <benchmark/benchmark.h>
#include <chipmunk/chipmunk.h>
#include <limits>
#include <vector>
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/ContactReceiver.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/Phases.h"

using namespace engine;

namespace {

struct Place {
    Vec2 at, size;
};

float Chance(float from, float to) {
    static uint32_t state = 12345;
    state = state * 1664525 + 1013904223;
    return from + (to - from) * static_cast<float>(state >> 8) / 16777216.f;
}

/// Things of all sizes in a room 60 wide and 10 high.
std::vector<Place> ManyPlaces(int count) {
    std::vector<Place> places;
    for (int i = 0; i < count; ++i)
        places.push_back({{Chance(0, 60), Chance(0, 10)}, {Chance(0.3f, 2), Chance(0.3f, 2)}});
    return places;
}

std::vector<Vec2> ManyTouches() {
    std::vector<Vec2> touches;
    for (int i = 0; i < 1024; ++i) touches.push_back({Chance(0, 60), Chance(0, 10)});
    return touches;
}

BoxCollider& AddBox(SceneObject& object, Vec2 size, bool trigger) {
    auto& box = object.Add<BoxCollider>();
    box.SetSize(size);
    box.SetTrigger(trigger);
    return box;
}

void Touch(benchmark::State& state) {
    SceneObject& room = SceneObject::Create("Room");
    for (const Place& place : ManyPlaces(static_cast<int>(state.range(0)))) {
        SceneObject& object = SceneObject::Create("Thing", &room);
        object.Place().SetPosition({place.at, 0});
        AddBox(object, place.size, true);
    }
    std::vector<Vec2> touches = ManyTouches();
    std::array<RayHit, 128> hits;
    size_t next = 0;
    int64_t found = 0;
    for (auto _ : state) found += Physics::RayAll(touches[next++ % touches.size()], {}, 0, LayerMask::All(), hits);
    state.counters["hits"] = benchmark::Counter(static_cast<double>(found), benchmark::Counter::kAvgIterations);
    DestroyNow(&room);
}
BENCHMARK(Touch)->Arg(3000);

void TouchByChipmunk(benchmark::State& state) {
    cpSpace* space = cpSpaceNew();
    for (const Place& place : ManyPlaces(static_cast<int>(state.range(0)))) {
        cpBody* body = cpSpaceAddBody(space, cpBodyNewStatic());
        cpBodySetPosition(body, cpv(place.at.x, place.at.y));
        cpSpaceAddShape(space, cpBoxShapeNew(body, place.size.x, place.size.y, 0));
    }
    std::vector<Vec2> touches = ManyTouches();
    size_t next = 0;
    int64_t found = 0;
    for (auto _ : state) {
        Vec2 at = touches[next++ % touches.size()];
        cpSpacePointQuery(
            space, cpv(at.x, at.y), 0, CP_SHAPE_FILTER_ALL,
            [](cpShape*, cpVect, cpFloat, cpVect, void* found) { ++*static_cast<int64_t*>(found); }, &found);
    }
    state.counters["hits"] = benchmark::Counter(static_cast<double>(found), benchmark::Counter::kAvgIterations);
}
BENCHMARK(TouchByChipmunk)->Arg(3000);

/// One thing is dragged and asks what lies under it, as the game does in each frame; the others stand around.
void DragFrame(benchmark::State& state) {
    int count = static_cast<int>(state.range(0));
    Layers::KeepApart(LayerMask::Of(8) | LayerMask::Of(12));
    SceneObject& room = SceneObject::Create("Room");
    SceneObject& ground = SceneObject::Create("Floor", &room);
    auto& floor = ground.Add<EdgeCollider>();
    floor.SetPoints({{-10, -1.2f}, {static_cast<float>(count), -1.2f}});
    floor.SetEdgeRadius(1.2f);
    ground.SetLayer(9);
    for (int i = 0; i < count; ++i) {
        SceneObject& object = SceneObject::Create("Thing", &room);
        object.Place().SetPosition({static_cast<float>(i) * 0.13f, 0.52f, 0});
        if (i % 2) continue;  // only a picture
        object.SetLayer(i % 8 ? 8 : 12);
        AddBox(object, {1, 1}, true);
        if (i % 16) continue;
        object.SetLayer(8);
        AddBox(object, {1, 1}, false);
        object.Add<Body>().SetConstraints(Body::FreezeRotation);
    }
    SceneObject& held = SceneObject::Create("Held", &room);
    held.SetLayer(8);
    held.Add<Body>().SetSimulated(false);
    BoxCollider& pick = AddBox(held, {1, 1}, true);
    AddBox(held, {1, 1}, false);
    for (int i = 0; i < 120; ++i) Phases::Simulate();

    std::array<Ref<Collider>, 128> under;
    float x = 0;
    for (auto _ : state) {
        x = x > 30 ? 0 : x + 0.05f;
        held.Place().SetPosition({10 + x, 1.5f, 0});
        benchmark::DoNotOptimize(Physics::Overlap(pick, LayerMask::Of(8) | LayerMask::Of(12), under));
        for (float side : {-0.5f, 0.5f})
            benchmark::DoNotOptimize(
                Physics::Ray({10 + x + side, 1}, {0, -1}, std::numeric_limits<float>::infinity(), LayerMask::Of(9)));
        Phases::Simulate();
    }
    DestroyNow(&room);
    Layers::KeepApart({});
}
BENCHMARK(DragFrame)->Arg(500)->Arg(8000);

}
