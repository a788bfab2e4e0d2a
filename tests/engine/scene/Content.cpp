#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/content/ContentBuild.h"
#include "engine/content/ContentFile.h"
#include "engine/content/NamedNumber.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/physics/LayerMask.h"
#include "engine/physics/Layers.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

using namespace engine;

namespace {
enum class Wood { Oak, Pine };
void Describe(TypeBuilder<Wood>& type) {
    type.Name("Tests", "Tests.Content.Wood");
    type.Choice("Oak", Wood::Oak);
    type.Choice("Pine", Wood::Pine);
}

class Recipe : public Asset {
public:
    int cooks = 0, enabled = 0;
    Ref<Recipe> next;
    void OnEnabled() override { enabled += 1 + cooks; }
    static void Describe(TypeBuilder<Recipe>& type) {
        type.Name("Tests", "Tests.Content.Recipe");
        type.Base<Asset>();
        type.Field("cooks", &Recipe::cooks);
        type.Field("next", &Recipe::next);
    }
};

class Hinge : public Component {
public:
    static void Describe(TypeBuilder<Hinge>& type) {
        type.Name("Tests", "Tests.Content.Hinge");
        type.Base<Component>();
    }
};

class Flap : public Component {
public:
    float angle = 5;
    int number = 0;
    std::string label;
    Wood wood = Wood::Oak;
    LayerMask mask;
    Ref<Flap> partner;
    std::vector<Ref<SceneObject>> things;
    Ref<Recipe> recipe;
    Event<int> OnMoved;
    std::string log;

    void Turn(float by) { log += "turn " + std::to_string(static_cast<int>(by)) + " "; }
    void Match(Flap* other) { log += other ? other->Owner().name + " " : "none "; }
    void Paint(Wood wood) { log += wood == Wood::Pine ? "pine " : "oak "; }

    static void Describe(TypeBuilder<Flap>& type) {
        type.Name("Tests", "Tests.Content.Flap");
        type.Base<Component>();
        type.Requires<Hinge>();
        type.Field("angle", &Flap::angle);
        type.Field("number", &Flap::number);
        type.Field("label", &Flap::label);
        type.Field("wood", &Flap::wood);
        type.Field("mask", &Flap::mask);
        type.Field("partner", &Flap::partner);
        type.Field("things", &Flap::things);
        type.Field("recipe", &Flap::recipe);
        type.Event("OnMoved", &Flap::OnMoved);
        type.Method("Turn", &Flap::Turn);
        type.Method("Match", &Flap::Match);
        type.Method("Paint", &Flap::Paint);
    }
};

/// Stands for a picture: it does not come out of a content file.
class Painting : public Asset {
public:
    static void Describe(TypeBuilder<Painting>& type) {
        type.Name("Tests", "Tests.Content.Painting");
        type.Base<Asset>();
    }
    static Asset* Load(const std::string& name) {
        return name == "Attic" ? &Assets::Create(TypeOf<Painting>()) : nullptr;
    }
};
const bool hasPaintings = Assets::AddLoader(TypeOf<Painting>(), Painting::Load);

struct Content : testing::Test, Tracked {
    std::string folder = testing::TempDir() + "content-" + std::to_string(getpid());
    std::vector<std::string> before = Files::ContentFolders(), mistakes;
    static inline int writes = 0;

    Content() { Log::OnLine.Add(this, &Content::Note); }
    ~Content() override {
        Files::UseContentFolders(before);
        Files::DeleteFolder(folder);
    }
    void Note(const LogLine& line) {
        size_t place = line.text.find(".json:");
        mistakes.push_back(place == std::string::npos ? line.text : line.text.substr(line.text.find(' ', place) + 1));
    }

    void Write(const std::string& path, const std::string& text) {
        Files::CreateFolder(folder + "/" + path.substr(0, path.find('/')));
        Files::Replace(folder + "/" + path + ".json", text);
        Files::UseContentFolders({folder + std::string(++writes, '/')});  // by a new name it is looked through again
    }
    SceneObject& Build(const std::string& text) {
        static int number = 0;
        std::string name = "Scene" + std::to_string(++number);
        Write("scenes/" + name, text);
        scene = ContentFile::Read(name);
        roots = scene->Build();
        return *roots.front();
    }
    std::shared_ptr<const ContentFile> scene;
    std::vector<SceneObject*> roots;
};

Flap& FlapOn(SceneObject& object) { return *object.Get<Flap>(); }
}
template struct Registered<Wood>;
template struct Registered<Recipe>;
template struct Registered<Painting>;
template struct Registered<Hinge>;
template struct Registered<Flap>;

TEST_F(Content, BuildsWhatItSays) {
    Layers::Add(30, "TEST_LAYER");
    SceneObject& door = Build(R"([{
        "name": "Door", "active": false, "position": [2, 1], "rotation": 30, "scale": [2, 2], "layer": "TEST_LAYER", "tag": "Way", "static": true,
        "components": [{"type": "Tests.Content.Flap", "enabled": false, "angle": 7.5, "wood": "Pine", "mask": ["TEST_LAYER"]}],
        "children": [{"name": "Knob", "position": [0, 0, -3], "rotation": [0, 180, 0]}, {"name": "Lock"}]}])");
    EXPECT_TRUE(mistakes.empty()) << mistakes[0];
    EXPECT_EQ(door.name + door.tag, "DoorWay");
    EXPECT_TRUE(door.isStatic && !door.IsActive() && !door.InScene());
    EXPECT_EQ(door.Layer(), 30);
    EXPECT_EQ(door.Place().Position(), Vec3(2, 1, 0));
    EXPECT_EQ(door.Place().Angles(), Vec3(0, 0, 30));
    EXPECT_EQ(door.Place().Scale(), Vec3(2, 2, 1));
    EXPECT_EQ(door.Place().Children().at(0)->Angles(), Vec3(0, 180, 0));
    EXPECT_EQ(door.Place().Children().at(1)->Owner().name, "Lock");
    Flap& flap = FlapOn(door);
    EXPECT_FALSE(flap.IsEnabled());
    EXPECT_EQ(flap.angle, 7.5f);
    EXPECT_EQ(flap.wood, Wood::Pine);
    EXPECT_EQ(flap.mask, LayerMask::Of(30));
    EXPECT_EQ(dynamic_cast<Hinge*>(door.Components().at(1)), door.Get<Hinge>());  // required, so it comes first
}

TEST_F(Content, ReferencesAreWholePaths) {
    SceneObject& shelf = Build(R"([{"name": "Shelf",
        "components": [{"type": "Flap", "partner": "Shelf/Box/Tray", "things": ["Shelf", "", "Shelf/Box/Tray"]}],
        "children": [{"name": "Box/Tray", "components": [{"type": "Flap", "partner": "Shelf#2"}]}]
        }, {"name": "Lamp"}])");
    Flap& flap = FlapOn(shelf);
    SceneObject& tray = shelf.Place().Children()[0]->Owner();
    EXPECT_EQ(flap.partner, &FlapOn(tray));
    EXPECT_EQ(flap.things, (std::vector<Ref<SceneObject>>{&shelf, nullptr, &tray}));
    EXPECT_EQ(mistakes, std::vector<std::string>{"/0/children/0/components/0/partner: Shelf#2 has no Flap"});
}

TEST_F(Content, EventsCallWhatDesignersBound) {
    SceneObject& door = Build(R"([{"name": "Door", "components": [{"type": "Flap", "OnMoved": [
        {"on": "Door", "call": "Flap.Turn"}, {"on": "Door", "call": "Flap.Turn", "with": 3},
        {"on": "Door", "call": "Flap.Match", "with": "Window"}, {"on": "Door", "call": "Flap.Paint", "with": "Pine"}]}]},
        {"name": "Window", "components": [{"type": "Flap"}]}])");
    EXPECT_TRUE(mistakes.empty()) << mistakes[0];
    FlapOn(door).OnMoved.Raise(8);
    EXPECT_EQ(FlapOn(door).log, "turn 8 turn 3 Window pine ");
}

TEST_F(Content, BlueprintsAreUsedWithChanges) {
    Write("blueprints/Chest", R"({"name": "Chest", "components": [{"type": "Flap", "partner": "Chest/Lid", "angle": 1}],
        "children": [{"name": "Lid", "components": [{"type": "Flap", "partner": "Chest"}]}]})");
    Write("rooms/Attic",
          R"({"name": "Attic", "children": [{"blueprint": "Chest", "name": "Old", "set": {"Lid:Flap.angle": 2}}]})");
    SceneObject& attic = Build(R"([{"blueprint": "Attic", "position": [9, 0], "set": {
            "Old:Flap.angle": 3, "Old/Lid:Flap.partner": "Guest", "Old/Lid:active": false},
            "children": [{"blueprint": "Chest"}]},
        {"name": "Guest", "components": [{"type": "Flap", "partner": "Attic/Old/Lid"}]}])");
    EXPECT_TRUE(mistakes.empty()) << mistakes[0];
    EXPECT_EQ(attic.name, "Attic");
    EXPECT_EQ(attic.Place().Position().x, 9);
    SceneObject &old = attic.Place().Child("Old")->Owner(), &lid = old.Place().Child("Lid")->Owner();
    EXPECT_EQ(FlapOn(old).angle, 3);
    EXPECT_EQ(FlapOn(lid).angle, 2);
    EXPECT_EQ(FlapOn(old).partner, &FlapOn(lid));  // bound before it was renamed
    EXPECT_EQ(FlapOn(lid).partner, &FlapOn(*roots[1]));
    EXPECT_FALSE(lid.IsActive());
    EXPECT_EQ(FlapOn(*roots[1]).partner, &FlapOn(lid));
    SceneObject& plain = attic.Place().Child("Chest")->Owner();
    EXPECT_EQ(FlapOn(plain.Place().Child("Lid")->Owner()).partner, &FlapOn(plain));
}

TEST_F(Content, ParametersAndShorthandsReachThroughBlueprintsBuiltOnOthers) {
    Write("blueprints/Board", R"~({"name": "Board",
        "parameters": {"from": 0, "to": 2, "width": "$(to - from)", "wood": "Oak", "knob": false},
        "shorthands": {"partner": "Flap.partner", "load": "End:children"},
        "components": [{"type": "Flap", "angle": "$(-(width + 1) * 2 / 4 - 1)", "wood": "$wood", "label": "$(wood)-$width $$x"}],
        "children": [{"name": "End", "position": ["$to", 0]}, {"if": "$knob", "name": "Knob"}]})~");
    Write("blueprints/Lid", R"({"blueprint": "Board", "name": "Lid", "wood": "Pine", "knob": true, "to": 4,
        "load": [{"name": "Hook"}]})");
    SceneObject& lid = Build(R"([
        {"blueprint": "Lid", "from": 1, "knob": false, "partner": "Other", "load": [{"name": "Hat"}]},
        {"blueprint": "Lid", "name": "Other"}])");
    EXPECT_TRUE(mistakes.empty()) << mistakes[0];
    EXPECT_EQ(FlapOn(lid).angle, -3);
    EXPECT_EQ(FlapOn(lid).label, "Pine-3 $x");
    EXPECT_EQ(FlapOn(lid).wood, Wood::Pine);
    EXPECT_EQ(FlapOn(lid).partner, &FlapOn(*roots[1]));
    EXPECT_EQ(lid.Place().Child("End")->Children().size(), 2u);
    EXPECT_FALSE(lid.Place().Child("Knob"));
    EXPECT_TRUE(roots[1]->Place().Child("Knob"));

    // A wrong argument is named where it was written, a wrong formula in the blueprint.
    Write("blueprints/Bent", R"~({"name": "Bent", "parameters": {"a": 1}, "position": ["$(a +)", "$b", "$(a / 0)"]})~");
    Build(R"([{"blueprint": "Lid", "wood": "Plum", "form": 1}, {"blueprint": "Bent"}])");
    EXPECT_EQ(mistakes, (std::vector<std::string>{"/0/wood: \"Plum\" is no Wood", "/0/form: an object has no form",
                                                  "/position/0: the formula ends too early",
                                                  "/position/1: there is no parameter b",
                                                  "/position/2: the formula has no finite result"}));
}

TEST_F(Content, RulesSeeTheFinishedSceneAndGiveWayToLaterValues) {
    ContentBuild::AddRule("height",
                          [](Component& flap, ContentBuild&) -> Value { return flap.Place().WorldPosition().y; });
    Write("blueprints/Tag", R"({"name": "Tag",
        "components": [{"type": "Flap", "angle": "@height", "number": "@unique", "label": "@name"}]})");
    SceneObject& wall = Build(R"([{"name": "Wall", "children": [{"blueprint": "Tag"}, {"blueprint": "Tag"},
        {"blueprint": "Tag", "name": "Own", "set": {"Flap.angle": 1, "Flap.number": "#Key", "Flap.label": "@nome"}}],
        "position": [0, 7]}])");
    auto tag = [&](int i) -> Flap& { return FlapOn(wall.Place().Children()[i]->Owner()); };
    EXPECT_EQ(tag(0).angle, 7);
    EXPECT_EQ(tag(0).label, "Tag");
    EXPECT_EQ(tag(1).number, NamedNumber(scene->Name() + ":Wall/Tag#2"));
    EXPECT_NE(tag(0).number, tag(1).number);
    EXPECT_EQ(tag(2).angle, 1);
    EXPECT_EQ(tag(2).number, 748052030);  // saves hold it
    EXPECT_EQ(mistakes, std::vector<std::string>{"/0/children/2/set/Flap.label: there is no rule @nome"});
}

TEST_F(Content, MistakesAreNamedAndTheRestIsBuilt) {
    Write("blueprints/Snake", R"({"name": "Snake", "children": [{"blueprint": "Snake"}]})");
    SceneObject& door = Build(R"([{"name": "Door", "colour": 3, "layer": "NONE", "position": [1],
        "components": [
            {"type": "Flap", "angle": "wide", "wood": "Plum", "partner": "Nobody", "things": ["Twin"], "hight": 1, "angle": 6, "recipe": "Soup",
             "OnMoved": [{"on": "Door", "call": "Flap.Fly"}, {"on": "Door", "call": "Flap.Turn", "with": "x"}, {"call": "Flap.Turn"}]},
            {"type": "Tests.Content.Recipe"}, {"type": "Nonsense"}, {}],
        "children": [{"blueprint": "None"}, {"blueprint": "Snake"}, 5]},
        {"name": "Twin"}, {"name": "Twin"}])");
    EXPECT_EQ(mistakes,
              (std::vector<std::string>{
                  "/0/components/0/angle: stands here twice", "/0/colour: an object has no colour",
                  "/0/layer: there is no such layer", "/0/position: wants 3 numbers",
                  "/0/components/1/type: Tests.Content.Recipe is no component to add",
                  "/0/components/2/type: there is no type Nonsense", "/0/components/3: has no type",
                  "/0/children/0: there is no content file None",
                  "/children/0/blueprint: the blueprint Snake contains itself", "/0/children/2: is no map",
                  "/0/components/0/angle: is no number", "/0/components/0/wood: \"Plum\" is no Wood",
                  "/0/components/0/partner: there is no Flap \"Nobody\"",
                  "/0/components/0/things/0: two objects have the path Twin",
                  "/0/components/0/hight: Flap has no hight", "/0/components/0/recipe: there is no Recipe \"Soup\"",
                  "/0/components/0/OnMoved/0/call: there is no method Flap.Fly",
                  "/0/components/0/OnMoved/1/with: Flap.Turn: is no number",
                  "/0/components/0/OnMoved/2: wants \"on\" and \"call\""}));
    EXPECT_EQ(FlapOn(door).angle, 6);
    EXPECT_EQ(roots.size(), 3u);

    Write("scenes/Broken", "[{\"name\": \"a\",]");
    EXPECT_THROW(ContentFile::Read("Broken"), std::runtime_error);
    EXPECT_THROW(ContentFile::Read("None"), std::runtime_error);
}

TEST_F(Content, PicturesAndBlueprintsMayShareAName) {
    Write("blueprints/Attic", R"({"name": "Attic"})");
    EXPECT_TRUE(Assets::Load<Painting>("Attic"));
    EXPECT_EQ(Assets::Load<SceneObject>("Attic")->name, "Attic");
    EXPECT_TRUE(Assets::Load<Painting>("Attic"));
}

TEST_F(Content, AssetsAreSharedAndKeepTheirId) {
    Write("assets/Soup", R"({"type": "Tests.Content.Recipe", "cooks": 2, "next": "Cake"})");
    Write("assets/Cake", R"({"type": "Tests.Content.Recipe", "next": "Soup"})");
    Write("blueprints/Hatch", R"({"name": "Hatch", "components": [{"type": "Flap", "recipe": "Soup"}]})");
    Ref<Recipe> soup = Assets::Load<Recipe>("Soup");
    ASSERT_TRUE(soup);
    EXPECT_EQ(soup->enabled, 3);  // once, when it was filled
    EXPECT_EQ(soup->next->name, "Cake");
    EXPECT_EQ(soup->next->next, soup);
    soup->cooks = 9;
    EXPECT_EQ(Assets::Load<Recipe>("Soup")->cooks, 9);
    EXPECT_EQ(Assets::Load<Flap>("Hatch")->recipe, soup);
    EXPECT_EQ(Assets::Load<SceneObject>("Hatch"), &Assets::Load<Flap>("Hatch")->Owner());
    EXPECT_EQ(Assets::Load<Recipe>("None"), nullptr);
    EXPECT_THROW(Assets::Load<SceneObject>("Soup"), std::invalid_argument);
    EXPECT_THROW(Assets::Load<Recipe>("Hatch"), std::invalid_argument);

    int32_t id = soup.Id();
    DestroyNow(soup);
    EXPECT_EQ(soup, nullptr);
    EXPECT_EQ(Assets::Load<Recipe>("Soup")->Id(), id);
    EXPECT_EQ(As<Recipe>(Assets::Load(id))->cooks, 2);
    EXPECT_EQ(soup, nullptr);  // old references do not revive
    EXPECT_TRUE(mistakes.empty()) << mistakes[0];
}
