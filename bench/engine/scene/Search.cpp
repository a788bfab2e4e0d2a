// Finding components in a room of 8,000 objects, against a loop that asks each component by dynamic_cast.
#include <benchmark/benchmark.h>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/Steps.h"

namespace engine::bench {

struct IToy {
    virtual int Fun() const = 0;
};

class Shape : public Component {
    static void Describe(TypeBuilder<Shape>& type) { type.Name("Bench", "Search.Shape"), type.Base<Component>(); }
    friend TypeAccess;
};
class Toy : public Component, public IToy {
    int Fun() const override { return 1; }
    static void Describe(TypeBuilder<Toy>& type) { type.Name("Bench", "Search.Toy"), type.Base<Component, IToy>(); }
    friend TypeAccess;
};
class Bear : public Toy {
    static void Describe(TypeBuilder<Bear>& type) { type.Name("Bench", "Search.Bear"), type.Base<Toy>(); }
    friend TypeAccess;
};

class SearchInARoom : public benchmark::Fixture {
public:
    std::vector<Ref<IToy>> toys;
    SceneObject *room = nullptr, *middle = nullptr;

    void SetUp(benchmark::State&) override {
        room = &SceneObject::Create("room");
        for (int i = 0; i < 800; ++i) {
            SceneObject* object = &SceneObject::Create("thing", room);
            for (int depth = 0; depth < 10; ++depth) {
                object->Add<Shape>(), object->Add<Shape>();
                if (depth == 5) object->Add<Bear>();
                if (depth < 9) object = &SceneObject::Create("part", object);
            }
            middle = object;
        }
    }
    void TearDown(benchmark::State&) override { Steps::DestroyEverything(); }

    static void Walk(const SceneObject& object, std::vector<Ref<IToy>>& toys) {
        for (Component* component : object.Components())
            if (auto* toy = dynamic_cast<IToy*>(component)) toys.emplace_back(*component, toy);
        for (Transform* child : object.Place().Children()) Walk(child->Owner(), toys);
    }
};

BENCHMARK_F(SearchInARoom, DynamicCast)(benchmark::State& state) {
    for (auto _ : state) {
        toys.clear();
        Walk(*room, toys);
    }
}

BENCHMARK_F(SearchInARoom, All)(benchmark::State& state) {
    for (auto _ : state) Scenes::All(toys);
    if (toys.size() != 800) state.SkipWithError("wrong result");
}

BENCHMARK_F(SearchInARoom, FirstOfNone)(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Scenes::First<Asset>());
}

BENCHMARK_F(SearchInARoom, Above)(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(middle->Above<IToy>());
}

BENCHMARK_F(SearchInARoom, Get)(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(middle->Get<Shape>());
}

}

template struct Registered<engine::bench::Shape>;
template struct Registered<engine::bench::Toy>;
template struct Registered<engine::bench::Bear>;
