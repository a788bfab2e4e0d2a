#include <gtest/gtest.h>
#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/castle/twins/ZDCTwinsRoomTreasureBox.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/statics/ChildrensActiveSaver.h"
#include "game/saving/statics/FixturesSaver.h"
#include "game/saving/statics/StateMachineSaver.h"
#include "game/saving/statics/TransformSaver.h"
#include "game/saving/statics/ZDComponentSaver.h"
#include "game/serialization/SharingSerializationHelper.h"

class StaticSavers : public testing::Test, public Tracked {
protected:
    SceneObject* root = &SceneObject::Create("Statics");
    std::vector<std::string> problems;

    void SetUp() override {
        ShareFolder::Serializers().InitializeSerializer();
        Log::OnLine.Add(this, &StaticSavers::Hear);
    }
    void TearDown() override { DestroyNow(root); }
    void Hear(const LogLine& line) {
        if (line.level != LogLine::Level::Info) problems.push_back(line.text);
    }

    template <class T> T& Saver(int id) {
        SceneObject& object = SceneObject::Create("Fixture", root);
        object.SetActive(false);
        T& saver = object.Add<T>();
        saver.ID = id;
        object.SetActive(true);
        return saver;
    }

    static Bytes Saved() {
        MemoryStream stream;
        SerializerOutput output(1024, &stream);
        StaticSaverBase::SaveData(ShareFolder::Serializers().Serializer(), output);
        output.Flush();
        return stream.bytes;
    }
    static void Load(Bytes bytes) {
        MemoryStream stream(std::move(bytes));
        SerializerInput input(1024, &stream);
        StaticSaverBase::LoadData(ShareFolder::Serializers().Serializer(), input);
    }
};

TEST_F(StaticSavers, SaversComeAndGoBetweenBuilds) {
    SceneObject &gone = Saver<TransformSaver>(7).Owner(), &changed = Saver<TransformSaver>(8).Owner();
    Transform& crate = Saver<TransformSaver>(9).Place();
    crate.SetPosition({1, 2, 3}), crate.SetScale({2, 2, 1}), crate.SetAngles({0, 0, 30});
    Bytes saved = Saved();

    DestroyNow(&gone), DestroyNow(&changed);
    Saver<ZDComponentSaver>(8);  // reads nothing of its record
    crate.SetPosition({}), crate.SetScale({1, 1, 1}), crate.SetAngles({});
    Load(saved);
    EXPECT_EQ(crate.Position(), (Vec3{1, 2, 3}));
    EXPECT_EQ(crate.Scale(), (Vec3{2, 2, 1}));
    EXPECT_NEAR(crate.Angles().z, 30, 0.001f);
    EXPECT_TRUE(problems.empty());

    saved.pop_back();
    EXPECT_THROW(Load(saved), std::runtime_error);
}

TEST_F(StaticSavers, FixturesAreFoundAsTheyWereLeftAlsoTwoOfOneName) {
    SceneObject& room = Saver<FixturesSaver>(6).Owner();
    auto &first = SceneObject::Create("Chest", &room).Add<ZDCTwinsRoomTreasureBox>(),
         &second = SceneObject::Create("Chest", &room).Add<ZDCTwinsRoomTreasureBox>();
    second.Close();
    Bytes saved = Saved();
    first.Close(), second.Open();
    Load(saved);
    EXPECT_FALSE(first.KeptState());
    EXPECT_TRUE(second.KeptState());
    EXPECT_TRUE(problems.empty());
}

TEST_F(StaticSavers, OfTwoWithOneNumberTheFirstCounts) {
    Transform &first = Saver<TransformSaver>(5).Place(), &second = Saver<TransformSaver>(5).Place();
    EXPECT_EQ(problems, std::vector<std::string>(2, "Duplicate ids for static saver base 5"));
    first.SetPosition({1, 0, 0});
    DestroyNow(&second.Owner());
    Bytes saved = Saved();
    first.SetPosition({});
    Load(saved);
    EXPECT_EQ(first.Position().x, 1);
}

TEST_F(StaticSavers, ChildrenAreSwitchedByIdentifier) {
    SceneObject& shelf = Saver<ChildrensActiveSaver>(1).Owner();
    auto jar = [&](int id) -> SceneObject& {
        SceneObject& object = SceneObject::Create("Jar", &shelf);
        object.Add<ZDIdentifier>().ID = id;
        return object;
    };
    SceneObject &removed = jar(1), &hidden = jar(2), &shown = jar(3);
    hidden.SetActive(false);
    Bytes saved = Saved();
    DestroyNow(&removed);
    hidden.SetActive(true), shown.SetActive(false);
    Load(saved);
    EXPECT_FALSE(hidden.IsActive());
    EXPECT_TRUE(shown.IsActive());
}

TEST_F(StaticSavers, AComponentKeepsItsReferences) {
    auto& saver = Saver<ZDComponentSaver>(1);
    auto& door = saver.Owner().Add<ZDRoomNavigator>();
    door.spriteRenderer = &saver.Owner().Add<SpriteRenderer>();
    door.goToRoom.RoomName = "Attic";
    door.delay = 2;
    saver.component = &door;
    Bytes saved = Saved();
    door.goToRoom.RoomName = "", door.delay = 0;
    Load(saved);
    EXPECT_EQ(door.goToRoom.RoomName, "Attic");
    EXPECT_EQ(door.delay, 2);
    EXPECT_TRUE(door.spriteRenderer);
}

TEST_F(StaticSavers, OnlyVariablesThatWereChosenBothTimesComeBack) {
    auto& saver = Saver<StateMachineSaver>(1);
    engine::StateVariables& variables = saver.Owner().Get<StateMachine>()->variables;
    variables.texts = {{"word", "saved"}}, variables.ints = {{"count", 1}}, variables.floats = {{"level", 1}};
    saver.saveString = saver.saveFloat = true;
    Bytes saved = Saved();

    variables.texts = {{"added", "new"}, {"word", "new"}}, variables.ints = {{"count", 2}},
    variables.floats = {{"level", 2}};
    saver.saveInt = true, saver.saveFloat = false;
    Load(saved);
    EXPECT_EQ(variables.texts[0].value, "new");
    EXPECT_EQ(variables.texts[1].value, "saved");
    EXPECT_EQ(variables.ints[0].value, 2);
    EXPECT_EQ(variables.floats[0].value, 2);
}
