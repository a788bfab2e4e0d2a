#include <optional>
#include "engine/animation/AnimationCurve.h"
#include "engine/core/Date.h"
#include "engine/core/TypeBuilder.h"
#include "game/serialization/field/Providers.h"
#include "tests/fuzz/Damage.h"

using namespace engine;

namespace {
struct Toy {
    int32_t id = 7;
    bool isNew = true;
    double price = 1.5;
    std::string name = "Drachen \xC3\xA4 \xF0\x9F\x90\x89";
    Vec3 place{1, 2, 3};
    Color tint{1, 0.5f, 0, 1};
    std::vector<std::string> tags{"red", ""};
    std::vector<bool> flags{true, false, true};
    std::vector<Vec2> outline{{0, 0}, {1, 0}, {1, 1}};
    std::optional<std::string> note;
    AnimationCurve curve;
    Date made;
    std::vector<Toy> inside;
};

void Describe(TypeBuilder<Toy>& type) {
    type.Name("Fuzz", "Toy");
    type.Field("id", &Toy::id).WasNamed("number");
    type.Field("isNew", &Toy::isNew);
    type.Field("price", &Toy::price);
    type.Field("name", &Toy::name);
    type.Field("place", &Toy::place);
    type.Field("tint", &Toy::tint);
    type.Field("tags", &Toy::tags);
    type.Field("flags", &Toy::flags);
    type.Field("outline", &Toy::outline);
    type.Field("note", &Toy::note);
    type.Field("curve", &Toy::curve);
    type.Field("made", &Toy::made);
    type.Field("inside", &Toy::inside);
}

class RecordTarget : public Target {
public:
    RecordTarget() {
        Toy toy;
        toy.curve.keys.resize(2);
        Add(toy);
        toy.note = "a note";
        toy.inside = {toy, toy};
        toy.inside[1].inside = {Toy(), Toy()};
        Add(toy);
        Add(std::vector<Toy>(20));
        Add(Toy{.tags = std::vector<std::string>(50, "tag"), .outline = std::vector<Vec2>(100)});
    }

    void Read(const Bytes& bytes) override {
        for (int capacity : {16, 8192}) {
            MemoryStream stream(bytes);
            SerializerInput input(capacity, &stream);
            std::vector<Toy> toys;
            Toy toy;
            if (bytes.size() % 2) serializer.TryDeserialize(input, toy);
            else serializer.TryDeserialize(input, toys);
        }
    }

private:
    USerializer serializer{ProvidersUtils::GetDefaultProviders(), DataTypesDatabase::ForSharing()};

    template <class T> void Add(const T& value) {
        MemoryStream stream;
        SerializerOutput output(64, &stream);
        serializer.Serialize(output, value);
        output.Flush();
        sound.push_back(stream.bytes);
    }
};
}

template struct Registered<Toy>;

std::unique_ptr<Target> Target::Records() { return std::make_unique<RecordTarget>(); }
