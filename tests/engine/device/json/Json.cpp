#include "engine/device/json/Json.h"
#include <clocale>
#include <cmath>
#include <gtest/gtest.h>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/device/json/JsonError.h"

using namespace engine;

namespace {
enum class Mood : uint8_t { Calm, Wild };
void Describe(TypeBuilder<Mood>& type) {
    type.Name("Tests", "Tests.Mood");
    type.Choice("Calm", Mood::Calm);
    type.Choice("Wild", Mood::Wild);
}

struct Toy {
    std::string name = "ball";
    int32_t count = 1;
    int64_t large = 0;
    uint64_t largest = 0;
    float size = 0.1f;
    bool soft = false;
    Mood mood = Mood::Calm;
    Vec2 place{1, 2};
    Color color;
    Rect box;
    std::vector<int> years{1, 2};
    std::vector<Toy> parts;
    std::optional<std::string> owner;
    Ref<Object> maker;
};
void Describe(TypeBuilder<Toy>& type) {
    type.Name("Tests", "Tests.Toy");
    type.Field("name", &Toy::name).WasNamed("title");
    type.Field("count", &Toy::count);
    type.Field("large", &Toy::large);
    type.Field("largest", &Toy::largest);
    type.Field("size", &Toy::size);
    type.Field("soft", &Toy::soft);
    type.Field("mood", &Toy::mood);
    type.Field("place", &Toy::place);
    type.Field("color", &Toy::color);
    type.Field("box", &Toy::box);
    type.Field("years", &Toy::years);
    type.Field("parts", &Toy::parts);
    type.Field("owner", &Toy::owner);
    type.Field("maker", &Toy::maker);
}

class Maker : public Object {
public:
    int works = 0;
    static void Describe(TypeBuilder<Maker>& type) {
        type.Name("Tests", "Tests.Maker");
        type.Base<Object>();
        type.Field("works", &Maker::works);
    }
};
}
template struct Registered<Mood>;
template struct Registered<Toy>;
template struct Registered<Maker>;

TEST(Json, RecordsComeBackEqual) {
    Maker maker;
    Toy toy;
    toy.name = "quote \" slash \\ line\nümlaut";
    toy.count = INT32_MIN;
    toy.large = 9007199254740993;
    toy.largest = UINT64_MAX;
    toy.size = 3;
    toy.soft = true;
    toy.mood = Mood::Wild;
    toy.color = {1.5f, 0, 0.25f};
    toy.box = {1, 2, 3, 4};
    toy.years = {};
    toy.parts.resize(2);
    toy.parts[1].name = "wheel";
    toy.owner = "";
    toy.maker = &maker;
    for (bool pretty : {false, true}) {
        std::string text = Json::Write(toy, pretty);
        Toy read = Json::Read<Toy>(text);
        EXPECT_EQ(Json::Write(read, pretty), text);
        EXPECT_EQ(read.large, toy.large);
        EXPECT_EQ(read.largest, toy.largest);
        EXPECT_EQ(read.name, toy.name);
        EXPECT_EQ(read.color, toy.color);
        EXPECT_EQ(read.box, toy.box);
        EXPECT_EQ(read.parts[1].name, "wheel");
        EXPECT_EQ(read.owner, "");
        EXPECT_EQ(read.maker, &maker);
    }
}

TEST(Json, FloatsAreShortAndExact) {
    setlocale(LC_ALL, "de_DE.UTF-8");
    for (auto [number, text] : {std::pair{0.1f, "0.1"},
                                {3.f, "3.0"},
                                {-0.f, "-0.0"},
                                {1e20f, "1e+20"},
                                {16777216.f, "16777216.0"},
                                {NAN, "null"},
                                {INFINITY, "null"}}) {
        EXPECT_EQ(Json::Write(number), text);
        float read = Json::Read<float>(text);
        EXPECT_EQ(std::signbit(read), std::signbit(std::isfinite(number) ? number : 0));
        EXPECT_EQ(read, std::isfinite(number) ? number : 0);
    }
    EXPECT_EQ(Json::Read<float>(Json::Write(7.038531e-26f)), 7.038531e-26f);
    setlocale(LC_ALL, "C");
}

TEST(Json, ReadOverKeepsWhatIsMissing) {
    Toy toy;
    toy.count = 5;
    Json::ReadOver(
        R"({"title": "old name", "unknown": {"a": [1]}, "years": [7], "parts": [{"soft": true}], "mood": "Wild", "box": [1, 2, 3, 4],
                       "color": "#ff000080", "place": {"y": 9}, "size": 2 /* a comment */, "count": 1, "count": 6.0})",
        toy);
    EXPECT_EQ(toy.name, "old name");
    EXPECT_EQ(toy.count, 6);  // the last one
    EXPECT_EQ(toy.years, std::vector{7});
    EXPECT_EQ(toy.parts.at(0).name, "ball");
    EXPECT_EQ(toy.mood, Mood::Wild);
    EXPECT_EQ(toy.box, Rect(1, 2, 3, 4));
    EXPECT_EQ(toy.color, Color(Color32{255, 0, 0, 128}));
    EXPECT_EQ(toy.place, Vec2(1, 9));
    Json::ReadOver(R"({"years": null, "name": null, "owner": null})", toy);
    EXPECT_TRUE(toy.years.empty());
    EXPECT_EQ(toy.name, "");
}

TEST(Json, WhatDoesNotFitChangesNothingAndNamesThePlace) {
    struct Case {
        const char* text;
        int line, column;
    };
    for (const Case& c : {Case{"{\"name\": \"new\",\n \"count\": 3000000000}", 2, 21},
                          {"{\"name\": \"new\", \"count\": 1.5}", 1, 29},
                          {"{\"name\": \"new\", \"soft\": 1}", 1, 26},
                          {"{\"name\": \"new\", \"years\": [1, \"2\"]}", 1, 32},
                          {"{\"name\": \"new\", \"mood\": \"Sad\"}", 1, 29},
                          {"{\"name\": \"new\", \"size\": \"big\"}", 1, 29},
                          {"{\"name\": \"new\", \"color\": \"#12345\"}", 1, 33},
                          {"[\"new\"]", 1, 1},
                          {"{\"name\": \"new\",\n}", 2, 1},
                          {"{\"name\": \"new\"", 1, 15},
                          {"", 1, 1},
                          {"{\"name\": \"\xff\"}", 1, 11}}) {
        Toy toy;
        try {
            Json::ReadOver(c.text, toy);
            ADD_FAILURE() << c.text;
        } catch (const JsonError& error) {
            EXPECT_EQ(error.line, c.line) << c.text << " " << error.what();
            EXPECT_EQ(error.column, c.column) << c.text << " " << error.what();
        }
        EXPECT_EQ(toy.name, "ball") << c.text;
    }
}

TEST(Json, EveryTruncatedTextIsRefused) {
    Toy toy;
    toy.parts.resize(1);
    toy.owner = "\u00e4\n";
    std::string whole = Json::Write(toy, true);
    for (size_t length = 0; length < whole.size(); ++length)
        EXPECT_THROW(Json::Read<Toy>(whole.substr(0, length)), JsonError) << length;
}

TEST(Json, DeepTextIsRefusedNotFatal) {
    EXPECT_NO_THROW(Json::Read<JsonValue>(std::string(64, '[') + std::string(64, ']')));
    EXPECT_THROW(Json::Read<JsonValue>(std::string(65, '[') + std::string(65, ']')), JsonError);
    EXPECT_THROW(Json::Read<JsonValue>(std::string(1'000'000, '[')), JsonError);
}

TEST(Json, TextOfTooManyValuesIsRefused) {
    std::string zeros(2 * Json::MostValues, ',');  // "[0,0,0]" has four values
    for (size_t i = 1; i < zeros.size(); i += 2) zeros[i] = '0';
    zeros[0] = '[';
    EXPECT_THROW(Json::Read<JsonValue>(zeros + "]"), JsonError);
    EXPECT_NO_THROW(Json::Read<JsonValue>(zeros.substr(0, zeros.size() - 2) + "]"));
}

TEST(Json, FreeValuesKeepTheirOrder) {
    JsonValue value =
        Json::Read<JsonValue>(R"({"z": 1, "a": 0.5, "z": [true, null, "x"], "big": 18446744073709551615})");
    EXPECT_EQ(Json::Write(value), R"({"a":0.5,"z":[true,null,"x"],"big":18446744073709551615})");
    EXPECT_EQ(*value.Find("a")->As<double>(), 0.5);
    EXPECT_EQ(value.Find("b"), nullptr);
    EXPECT_EQ(Json::Write(Json::Read<JsonValue>("{\"a\": [], \"b\": [1, {}]}"), true),
              "{\n    \"a\": [],\n    \"b\": [\n        1,\n        {}\n    ]\n}");
    JsonValue broken{{std::string("\xff")}};
    EXPECT_EQ(Json::Write(broken), "\"\xEF\xBF\xBD\"");
}

TEST(Json, FillsObjects) {
    Maker maker;
    Json::ReadOver(R"({"works": 3})", maker);
    EXPECT_EQ(maker.works, 3);
}
