// Writing and reading 5,000 records of 14 fields, against cereal and against unpacking with FlatBuffers, neither
// of which could read them again once a field has changed. `speed --benchmark_filter=Records`
#include <benchmark/benchmark.h>
#include <cereal/archives/binary.hpp>
#include <cereal/types/string.hpp>
#include <cereal/types/vector.hpp>
#include <sstream>
#include "Toy_generated.h"
#include "engine/core/TypeBuilder.h"
#include "game/serialization/field/Providers.h"

namespace {
using namespace engine;

struct Toy {
    int32_t id = 0, age = 0;
    uint8_t kind = 0;
    bool isActive = false, isFlipped = false;
    float speed = 0, weight = 0;
    double price = 0;
    Vec3 position, scale;
    Color tint;
    std::string name, tag;
    std::vector<int32_t> friends;

    static void Describe(TypeBuilder<Toy>& type) {
        type.Name("Bench", "Records.Toy");
        type.Field("id", &Toy::id);
        type.Field("age", &Toy::age);
        type.Field("kind", &Toy::kind);
        type.Field("isActive", &Toy::isActive);
        type.Field("isFlipped", &Toy::isFlipped);
        type.Field("speed", &Toy::speed);
        type.Field("weight", &Toy::weight);
        type.Field("price", &Toy::price);
        type.Field("position", &Toy::position);
        type.Field("scale", &Toy::scale);
        type.Field("tint", &Toy::tint);
        type.Field("name", &Toy::name);
        type.Field("tag", &Toy::tag);
        type.Field("friends", &Toy::friends);
    }

    template <class Archive> void serialize(Archive& archive) {
        archive(id, age, kind, isActive, isFlipped, speed, weight, price, position.x, position.y, position.z, scale.x,
                scale.y, scale.z, tint.r, tint.g, tint.b, tint.a, name, tag, friends);
    }
};

std::vector<Toy> Toys() {
    std::vector<Toy> toys;
    for (int i = 0; i < 5000; ++i) {
        float f = static_cast<float>(i);
        toys.push_back({i,
                        i % 7,
                        static_cast<uint8_t>(i),
                        i % 2 == 0,
                        i % 3 == 0,
                        f / 3,
                        f / 7,
                        i / 9.0,
                        {f, f / 2, 0},
                        {1, 1, 1},
                        {1, 0.5f, f / 5000, 1},
                        "Toy number " + std::to_string(i) + " of the shelf",
                        "Untagged",
                        {i, i + 1, i + 2}});
    }
    return toys;
}

class Records : public benchmark::Fixture {
public:
    USerializer serializer{ProvidersUtils::GetDefaultProviders(), DataTypesDatabase::ForSharing()};
    std::vector<Toy> toys = Toys();
    MemoryStream stream;
    SerializerOutput output{409600, &stream};

    void Write() {
        stream.SetPosition(0);
        output.SetStream(&stream);
        serializer.Serialize(output, toys);
        output.Flush();
    }
};

BENCHMARK_F(Records, Write)(benchmark::State& state) {
    for (auto _ : state) Write();
}

BENCHMARK_F(Records, WriteCereal)(benchmark::State& state) {
    std::ostringstream bytes;  // keeps its memory, as ours does
    for (auto _ : state) {
        bytes.seekp(0);
        cereal::BinaryOutputArchive archive(bytes);
        archive(toys);
        benchmark::DoNotOptimize(bytes);
    }
}

BENCHMARK_F(Records, Read)(benchmark::State& state) {
    Write();
    SerializerInput input(8192);
    for (auto _ : state) {
        std::vector<Toy> read;
        stream.SetPosition(0);
        input.SetStream(&stream);
        serializer.TryDeserialize(input, read);
        if (read.at(4999).name != toys[4999].name) state.SkipWithError("lost");
    }
}

BENCHMARK_F(Records, ReadCereal)(benchmark::State& state) {
    std::stringstream bytes;
    cereal::BinaryOutputArchive output(bytes);
    output(toys);
    for (auto _ : state) {
        std::vector<Toy> read;
        bytes.seekg(0);
        cereal::BinaryInputArchive archive(bytes);
        archive(read);
        if (read.at(4999).name != toys[4999].name) state.SkipWithError("lost");
    }
}

BENCHMARK_F(Records, ReadFlatBuffers)(benchmark::State& state) {
    flatbuffers::FlatBufferBuilder builder;
    std::vector<flatbuffers::Offset<flat::Toy>> offsets;
    for (const Toy& toy : toys) {
        flat::Vec3 position(toy.position.x, toy.position.y, toy.position.z),
            scale(toy.scale.x, toy.scale.y, toy.scale.z);
        flat::Color tint(toy.tint.r, toy.tint.g, toy.tint.b, toy.tint.a);
        offsets.push_back(flat::CreateToy(builder, toy.id, toy.age, toy.kind, toy.isActive, toy.isFlipped, toy.speed,
                                          toy.weight, toy.price, &position, &scale, &tint,
                                          builder.CreateString(toy.name), builder.CreateString(toy.tag),
                                          builder.CreateVector(toy.friends)));
    }
    builder.Finish(flat::CreateBox(builder, builder.CreateVector(offsets)));
    for (auto _ : state) {
        const auto& stored = *flat::GetBox(builder.GetBufferPointer())->toys();
        std::vector<Toy> read(stored.size());
        for (size_t i = 0; i < read.size(); ++i) {
            const flat::Toy& from = *stored[static_cast<flatbuffers::uoffset_t>(i)];
            const flat::Vec3 &position = *from.position(), &scale = *from.scale();
            const flat::Color& tint = *from.tint();
            read[i] = {from.id(),
                       from.age(),
                       from.kind(),
                       from.isActive(),
                       from.isFlipped(),
                       from.speed(),
                       from.weight(),
                       from.price(),
                       {position.x(), position.y(), position.z()},
                       {scale.x(), scale.y(), scale.z()},
                       {tint.r(), tint.g(), tint.b(), tint.a()},
                       from.name()->str(),
                       from.tag()->str(),
                       {from.friends()->begin(), from.friends()->end()}};
        }
        if (read.at(4999).name != toys[4999].name) state.SkipWithError("lost");
    }
}
}

template struct Registered<Toy>;
