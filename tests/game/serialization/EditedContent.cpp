#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/assets/AtlassBuilder.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"
#include "game/serialization/graph/SpriteProvider.h"

static Asset* LoadEditedSheet(const std::string& name) {
    return name == "EditedSheet" ? Texture::Create(name, 4, 4, PixelFormat::Bytes, false, Bytes(4 * 4 * 4)) : nullptr;
}
static Asset* LoadEditedHat(const std::string& name) {
    return name == "EditedHat" ? Sprite::Create(Assets::Load<Texture>("EditedSheet"), {0, 0, 4, 4}, {}, 50) : nullptr;
}
static const bool hasEditedHat =
    Assets::AddLoader(TypeOf<Texture>(), LoadEditedSheet) && Assets::AddLoader(TypeOf<Sprite>(), LoadEditedHat);

struct EditedHolder : Component {
    Ref<Object> held;
};
void Describe(TypeBuilder<EditedHolder>& type) {
    type.Name("Tests", "EditedHolder");
    type.Base<Component>();
    type.Field("held", &EditedHolder::held);
}
template struct Registered<EditedHolder>;

/// A save is written by one version of the game and read by the next.
class EditedContent : public testing::Test, public Tracked {
protected:
    std::string root = testing::TempDir() + "EditedContent" + std::to_string(getpid());
    SharingSerializationHelper tools;
    std::optional<RuntimeAssetDatabase> assets;
    std::vector<std::string> complaints;

    void SetUp() override {
        Files::CreateFolder(root);
        Files::UseRoot(root, "game");
        AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(root));
        tools.InitializeSerializer();
        Log::OnLine.Add(this, &EditedContent::Note);
    }
    void TearDown() override {
        assets.reset();
        AppFileInterface::SetFileInterface(nullptr);
        Files::DeleteFolder(root);
    }
    void Note(const LogLine& line) {
        if (line.level != LogLine::Level::Info) complaints.push_back(line.text);
    }

    void StartGame(std::vector<ContainerEntry> entries) {
        auto& container = static_cast<ResourcesContainer&>(Assets::Create(TypeOf<ResourcesContainer>()));
        container.Entries = std::move(entries);
        assets.emplace(root + "/data", root + "/lock");
        ASSERT_TRUE(assets->TryLockDatabaseFile());
        assets->LoadChanges();
        assets->LoadContainerDatas(container);
        DestroyNow(&container);
    }
    void StartWithHat(int32_t version) {
        StartGame({{"Sprite", "EditedHat", 10 + version}, {"Texture", "EditedSheet", 20 + version, true}});
    }

    Bytes Save(Object* held) {
        SceneObject* roots[] = {&SceneObject::Create("Holder")};
        roots[0]->Add<EditedHolder>().held = held;
        MemoryStream stream;
        SerializerOutput output(64, &stream);
        tools.SerializationTree().WriteObjects(*assets, output, roots);
        output.Flush();
        DestroyNow(roots[0]);
        return stream.bytes;
    }
    Object* Load(const Bytes& saved) {
        MemoryStream stream(saved);
        SerializerInput input(64, &stream);
        AtlassBuilder pages(64, 64);
        SpriteProvider::AtlassBuilder = &pages;
        SceneObject* holder = tools.DeserializationTree().LoadObjects(*assets, input, nullptr).at(0);
        SpriteProvider::AtlassBuilder = nullptr;
        SpriteProvider::ClearCache();
        Object* held = holder->Get<EditedHolder>()->held;
        DestroyNow(holder);
        return held;
    }
};

TEST_F(EditedContent, ARedrawnPictureReachesOldSaves) {
    Sprite* hat = Assets::Load<Sprite>("EditedHat");
    StartWithHat(1);
    Bytes saved = Save(hat);
    for (int32_t version : {2, 2, 3}) {
        StartWithHat(version);
        EXPECT_EQ(Load(saved), hat) << version;  // not the old picture out of the shared file
    }
    EXPECT_TRUE(complaints.empty());
}

TEST_F(EditedContent, WhatIsGoneIsLoggedOnce) {
    StartGame({{"Sprite", "EditedHat", 11}});
    Bytes saved = Save(Assets::Load<Sprite>("EditedHat"));
    StartGame({});
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Load(saved), nullptr);
    EXPECT_EQ(complaints, std::vector<std::string>{"A save refers to asset 1, which this game does not have"});
}

TEST_F(EditedContent, ADamagedPictureGivesWayToTheGamesOwn) {
    Sprite* hat = Assets::Load<Sprite>("EditedHat");
    StartWithHat(1);
    Bytes saved = Save(hat), shared = Files::ReadAll(root + "/data");
    assets.reset();
    shared.at(shared.size() - 4 * 4 * 4 - 4) = std::byte{1};  // the size of its pixels
    Files::Replace(root + "/data", shared);
    StartWithHat(1);
    EXPECT_EQ(Load(saved), hat);
    EXPECT_EQ(complaints.size(), 1u);
}

TEST_F(EditedContent, PartsOfBlueprintsAreFoundByName) {
    Files::CreateFolder(root + "/content/blueprints");
    Files::Replace(root + "/content/blueprints/EditedDoll.json", std::string_view(R"({"name": "Doll", "children": [
        {"name": "Hand"}, {"name": "Head", "components": [{"type": "SpriteRenderer"}]}]})"));
    auto folders = Files::ContentFolders();
    Files::UseContentFolders({root + "/content"});
    Ref<SceneObject> doll = Assets::Load<SceneObject>("EditedDoll");
    Files::UseContentFolders(folders);
    ASSERT_TRUE(doll);
    SceneObject& head = doll->Place().Children().at(1)->Owner();

    StartGame({{"SceneObject", "EditedDoll", 1}, {"SceneObject", "EditedDoll/Head", 2}});
    Object* parts[] = {doll, &doll->Place(), &head, head.Get<SpriteRenderer>()};
    std::vector<Bytes> saved;
    for (Object* part : parts) saved.push_back(Save(part));
    for (const Bytes& bytes : saved) EXPECT_EQ(bytes.size(), saved[0].size());  // one number each

    DestroyNow(&doll->Place().Children().at(0)->Owner());
    StartGame({{"SceneObject", "EditedDoll", 3}, {"SceneObject", "EditedDoll/Head", 2}});
    for (size_t i = 0; i < saved.size(); ++i) EXPECT_EQ(Load(saved[i]), parts[i]) << i;
    EXPECT_TRUE(complaints.empty());
}
