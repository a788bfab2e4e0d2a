// Reading 8,000 objects: one full room, or sixteen small ones. Neither may cost much more for each object.
// `speed --benchmark_filter=ReadRooms`
#include <benchmark/benchmark.h>
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

static void ReadRooms(benchmark::State& state) {
    auto rooms = static_cast<size_t>(state.range(0));
    SharingSerializationHelper tools;
    tools.InitializeSerializer();
    RuntimeAssetDatabase assets("", "");
    SceneObject& room = SceneObject::Create("Room");
    for (size_t count = 1; count < 8000 / rooms; count += 4) {  // things of four parts
        SceneObject& thing = SceneObject::Create("Thing", &room);
        thing.Place().SetPosition({static_cast<float>(count), 1});
        thing.Add<BoxCollider>().SetTrigger(true);
        for (int part = 0; part < 3; ++part)
            SceneObject::Create("Part", &thing).Add<SpriteRenderer>().sortingOrder = part;
    }
    MemoryStream stream;
    SerializerOutput output(409600, &stream);
    SceneObject* roots[] = {&room};
    tools.SerializationTree().WriteObjects(assets, output, roots);
    output.Flush();
    DestroyNow(&room);
    LifeCycle::FreeMemory();

    SerializerInput input(8192);
    for (auto _ : state) {
        DeserializationTree::Roots read;
        for (size_t i = 0; i < rooms; ++i) {
            stream.SetPosition(0);
            input.SetStream(&stream);
            read.push_back(tools.DeserializationTree().LoadObjects(assets, input, nullptr).at(0));
        }
        state.PauseTiming();
        for (const auto& made : read) DestroyNow(made);
        LifeCycle::FreeMemory();
        state.ResumeTiming();
    }
}
BENCHMARK(ReadRooms)->Arg(1)->Arg(16)->Unit(benchmark::kMillisecond);
