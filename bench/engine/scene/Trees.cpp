// Moving, copying and tearing down what stands in a room.
#include <benchmark/benchmark.h>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/ChangeList.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/Steps.h"

namespace engine::bench {

class Part : public Component {
public:
    float size = 1;
    std::string label = "a part of something";
    Ref<Part> next;

private:
    static void Describe(TypeBuilder<Part>& type) {
        type.Name("Bench", "Trees.Part");
        type.Base<Component>();
        type.Field("size", &Part::size);
        type.Field("label", &Part::label);
        type.Field("next", &Part::next);
    }
    friend TypeAccess;
};

/// A doll of 25 objects in three generations, each with two components.
SceneObject& MakeDoll() {
    SceneObject& doll = SceneObject::Create("doll");
    for (int i = 0; i < 4; ++i) {
        SceneObject& limb = SceneObject::Create("limb", &doll);
        limb.Place().SetPosition({1, 2, -0.1f});
        limb.Place().SetAngles({0, 0, 30});
        for (int j = 0; j < 5; ++j) {
            SceneObject& part = SceneObject::Create("part", &limb);
            part.Place().SetPosition({0.1f, 0.2f, -0.01f});
            Part& first = part.Add<Part>();
            first.next = &part.Add<Part>();
        }
    }
    return doll;
}

void CopyDoll(benchmark::State& state) {
    SceneObject& doll = MakeDoll();
    for (auto _ : state) {
        DestroyNow(&Copy(doll));
        Steps::Destroy();
    }
    Steps::DestroyEverything();
}
BENCHMARK(CopyDoll);

void CreateDoll(benchmark::State& state) {
    for (auto _ : state) {
        DestroyNow(&MakeDoll());
        Steps::Destroy();
    }
    Steps::DestroyEverything();
}
BENCHMARK(CreateDoll);

void MoveDolls(benchmark::State& state) {
    std::vector<SceneObject*> dolls;
    ChangeList drawing;
    std::vector<Ref<Part>> parts;
    for (int i = 0; i < 100; ++i) {
        dolls.push_back(&MakeDoll());
        dolls.back()->AllBelow(parts);
        for (const Ref<Part>& part : parts) drawing.Watch(part->Owner());
    }
    float x = 0, sum = 0;
    for (auto _ : state) {
        ++x;
        for (SceneObject* doll : dolls) doll->Place().SetPosition({x, 1});
        drawing.Take([&](SceneObject& object) { sum += object.Place().WorldPosition().x; });
    }
    benchmark::DoNotOptimize(sum);
    state.SetItemsProcessed(state.iterations() * 2500);
    Steps::DestroyEverything();
}
BENCHMARK(MoveDolls);

void TearDownRoom(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        for (int i = 0; i < 400; ++i) MakeDoll();
        state.ResumeTiming();
        Steps::DestroyEverything();
    }
}
BENCHMARK(TearDownRoom)->Unit(benchmark::kMillisecond);

}

template struct Registered<engine::bench::Part>;
