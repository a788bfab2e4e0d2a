// The per-frame steps of a full room against a plain loop over the same virtual calls.
#include "engine/scene/frame/Steps.h"
#include <algorithm>
#include <benchmark/benchmark.h>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine::bench {

struct AnyWalker : Component {
    void Update() override = 0;  // public, for the plain loop
};

template <int number> class Walker : public AnyWalker {
public:
    float way = 0;
    void Update() override { way += number; }

private:
    static void Describe(TypeBuilder<Walker>& type) {
        type.Name("Bench", "Steps.Walker" + std::to_string(number));
        type.template Base<Component>();
    }
    friend TypeAccess;
};

/// 100,000 components of four classes on 25,000 objects; every second object is there, but switched off.
class StepsOfARoom : public benchmark::Fixture {
public:
    std::vector<AnyWalker*> all;

    void SetUp(benchmark::State&) override {
        for (int i = 0; i < 50000; ++i) {
            SceneObject& object = SceneObject::Create("walker");
            AnyWalker* walkers[] = {&object.Add<Walker<1>>(), &object.Add<Walker<2>>(), &object.Add<Walker<3>>(),
                                    &object.Add<Walker<4>>()};
            if (i % 2) object.SetActive(false);
            else all.insert(all.end(), std::begin(walkers), std::end(walkers));
        }
        std::ranges::stable_sort(all, {}, [](AnyWalker* component) { return &TypeOf(*component); });
        Steps::Start();
    }
    void TearDown(benchmark::State&) override {
        all.clear();
        Steps::DestroyEverything();
    }
};

BENCHMARK_F(StepsOfARoom, PlainLoop)(benchmark::State& state) {
    for (auto _ : state)
        for (AnyWalker* walker : all) walker->Update();
    state.SetItemsProcessed(state.iterations() * all.size());
}

BENCHMARK_F(StepsOfARoom, Update)(benchmark::State& state) {
    for (auto _ : state) Steps::Update();
    state.SetItemsProcessed(state.iterations() * all.size());
}

}

template struct Registered<engine::bench::Walker<1>>;
template struct Registered<engine::bench::Walker<2>>;
template struct Registered<engine::bench::Walker<3>>;
template struct Registered<engine::bench::Walker<4>>;
