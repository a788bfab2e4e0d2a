#include <filesystem>
#include <gtest/gtest.h>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/film/VideoClip.h"
#include "engine/film/VideoPlayer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/render/files/Png.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/tasks/Workers.h"
#include "game/core/resources/PADResourceLoaderProvider.h"
#include "game/core/resources/ResourceBundle.h"
#include "game/core/resources/ResourceLoader.h"
#include "game/core/resources/ResourcesRuntimeSprite.h"
#include "game/core/resources/ResourcesRuntimeVideoLoader.h"
#include "game/core/resources/StreamingAssetsResourceLoaderProvider.h"
#include "game/core/resources/VideoPlayerRuntimeResources.h"
#include "game/core/resources/ZDRuntimeResources.h"

namespace {
class ResourcePack : public testing::Test, public Tracked {
protected:
    std::string folder = testing::TempDir() + "pack", log;
    std::vector<std::string> content = Files::ContentFolders();
    StreamingAssetsResourceLoaderProvider& shipped = static_cast<StreamingAssetsResourceLoaderProvider&>(
        Assets::Create(TypeOf<StreamingAssetsResourceLoaderProvider>()));

    ResourcePack() { Log::OnLine.Add(this, &ResourcePack::Note); }
    void Note(const LogLine& line) { log += line.text + "\n"; }

    void SetUp() override {
        Files::UseRoot(folder + "/root", "game");
        Files::CreateFolder(folder + "/content/RuntimeResources");
        Files::UseContentFolders({folder + "/content"});
        Ship({1, 0, 0, 1});
        shipped.BundleHash = "one";
    }
    void TearDown() override {
        Files::UseContentFolders(content);
        RuntimeResourceBase::ResourceLoader = nullptr;
        std::filesystem::remove_all(folder);
    }

    std::string Shipped() const { return folder + "/content/RuntimeResources/bundlefile"; }
    static std::string Copy() { return Files::Cache() + "/bundlefile"; }

    /// A pack with one pixel, "poster", and perhaps a film.
    void Ship(const Color& color, const Bytes& film = {}) const {
        Bytes png = Png::Write(*Texture::Create(color));
        ResourceBundle::Head head;
        head.sprites = {{"poster", 0, static_cast<int64_t>(png.size()), 1, 1, {0.5f, 0}, 108}};
        if (!film.empty()) head.films = {{"film", static_cast<int64_t>(png.size()), static_cast<int64_t>(film.size())}};
        Files::Replace(Shipped(), [&](FileStream& file) {
            std::string line = Json::Write(head) + "\n";
            file.Write(std::as_bytes(std::span(line)));
            file.Write(png);
            file.Write(film);
        });
    }

    std::shared_ptr<IResourceLoader> Open(IResourceLoaderProvider& provider) {
        log.clear();
        auto task = provider.GetResourceLoaderAsync();
        for (int i = 0; i < 300 && !task.IsDone(); ++i) {
            FrameLoop::Step(1);
            Workers::Finish();
        }
        return task.Result();
    }

    static RuntimeResourceIdentifier Named(const std::string& name, const Type& type = TypeOf<Sprite>()) {
        RuntimeResourceIdentifier identifier;
        identifier.ResourceUniqueIdentifier = name;
        identifier.SetResourceType(&type);
        return identifier;
    }
    static Color ColourOf(const std::shared_ptr<IResourceLoader>& loader) {
        auto sprite = loader ? As<Sprite>(loader->Load(Named("poster"))) : nullptr;
        return sprite ? sprite->texture->PixelAt(0, 0) : Color{};
    }
    bool WasRewritten() const { return log.find("RecompressAssetBundleAsync") != std::string::npos; }
};
}

TEST_F(ResourcePack, IsRewrittenOnceForEachVersion) {
    EXPECT_EQ(ColourOf(Open(shipped)), Color(1, 0, 0, 1));
    EXPECT_TRUE(WasRewritten());
    EXPECT_EQ(ColourOf(Open(shipped)), Color(1, 0, 0, 1));
    EXPECT_EQ(log, "");

    Ship({0, 1, 0, 1});
    shipped.BundleHash = "two";
    EXPECT_EQ(ColourOf(Open(shipped)), Color(0, 1, 0, 1));
    EXPECT_TRUE(WasRewritten());
}

TEST_F(ResourcePack, ACopyThatCannotBeUsedIsMadeAnew) {
    struct {
        const char* name;
        void (*damage)();
    } cases[] = {
        {"the system cleared the copy", [] { Files::DeleteFile(Copy()); }},
        {"it is cut off", [] { std::filesystem::resize_file(Copy(), std::filesystem::file_size(Copy()) - 1); }},
        {"it is something else", [] { Files::Replace(Copy(), std::string_view("\n\n")); }},
        {"its mark is broken", [] {
             Files::Replace(StreamingAssetsResourceLoaderProvider::GetBundleInfoFile(), std::string_view("{\"File"));
         }}};
    for (auto& each : cases) {
        Open(shipped);
        each.damage();
        EXPECT_EQ(ColourOf(Open(shipped)), Color(1, 0, 0, 1)) << each.name;
        EXPECT_TRUE(WasRewritten()) << each.name;
        Open(shipped);
        EXPECT_EQ(log, "") << each.name;
    }
}

TEST_F(ResourcePack, MissingOrBrokenPackGivesNoLoader) {
    std::filesystem::resize_file(Shipped(), std::filesystem::file_size(Shipped()) - 1);
    EXPECT_FALSE(Open(shipped));
    EXPECT_NE(log.find("Failed to recompress asset bundle "), std::string::npos) << log;
    Files::DeleteFile(Shipped());
    EXPECT_FALSE(Open(shipped));
    EXPECT_NE(log.find("Failed to recompress asset bundle "), std::string::npos) << log;
    EXPECT_TRUE(Files::ListFiles(Files::Cache()).empty());
}

TEST_F(ResourcePack, AClosedPackGivesNothing) {
    auto loader = std::dynamic_pointer_cast<ResourceLoader>(Open(shipped));
    loader->CloseBundle();
    log.clear();
    RuntimeResourceIdentifier poster;
    poster.ResourceUniqueIdentifier = "poster";
    EXPECT_FALSE(loader->Load(poster));
    loader->Unload(poster);
    EXPECT_EQ(log, "Load failed because bundle is null!\nUnload failed because bundle was null!\n");
}

TEST_F(ResourcePack, ComesFromTheStoreToo) {
    auto& store = static_cast<PADResourceLoaderProvider&>(Assets::Create(TypeOf<PADResourceLoaderProvider>()));
    store.BundleFileName = "RuntimeResources/bundlefile";
    EXPECT_EQ(ColourOf(Open(store)), Color(1, 0, 0, 1));
    Device::Current().delivery = "failed";
    EXPECT_FALSE(Open(store));
    EXPECT_NE(log.find("Failed to start load asset bundle from PlayAssetDelivery"), std::string::npos) << log;
    Device::Current().delivery = "done";
}

TEST_F(ResourcePack, BringsFilms) {
    Files::UseContentFolders(content);
    std::string film = Files::FindContent("videos/welcome-narrow.ogv");
    ASSERT_NE(film, "") << "the content is not built";
    Ship({1, 0, 0, 1}, Files::ReadAll(film));
    Files::UseContentFolders({folder + "/content"});
    RuntimeResourceBase::ResourceLoader = Open(shipped);

    SceneObject& object = SceneObject::Create("Television");
    auto& player = object.Add<VideoPlayer>();
    auto& slot = object.Add<VideoPlayerRuntimeResources>();
    slot.SetResourceIdentifier(Named("film", TypeOf<VideoClip>()));
    EXPECT_TRUE(slot.Load());
    EXPECT_EQ(player.clip->Width(), 720);
    EXPECT_GT(player.clip->Length(), 3);
    EXPECT_TRUE(player.clip->Sound());
    slot.Unload();
    EXPECT_FALSE(player.clip);

    auto& spare = object.Add<ResourcesRuntimeVideoLoader>();
    spare.SetResourceIdentifier(Named("film", TypeOf<VideoClip>()));
    EXPECT_TRUE(spare.Load());
    EXPECT_EQ(spare.VideoClip()->Width(), 720);
    spare.Unload();
    EXPECT_FALSE(spare.VideoClip());
    DestroyNow(&object);
}

TEST_F(ResourcePack, FillsASlotWhileItsRoomIsShown) {
    SceneObject& object = SceneObject::Create("Poster");
    auto& renderer = object.Add<SpriteRenderer>();
    auto& slot = object.Add<ResourcesRuntimeSprite>();
    slot.SetResourceIdentifier(Named("poster"));
    EXPECT_FALSE(slot.Load());
    EXPECT_EQ(log, "") << "no pack, no complaint";

    RuntimeResourceBase::ResourceLoader = Open(shipped);
    EXPECT_TRUE(slot.Load());
    EXPECT_EQ(renderer.sprite->name, "poster");
    slot.Unload();
    EXPECT_FALSE(renderer.sprite);

    log.clear();
    slot.SetResourceIdentifier(Named(""));
    EXPECT_FALSE(slot.Load());
    slot.SetResourceIdentifier(Named("lost"));
    EXPECT_FALSE(slot.Load());
    EXPECT_NE(log.find("Failed to load asset with unique id lost and type Sprite"), std::string::npos) << log;
    DestroyNow(&object);
}

TEST_F(ResourcePack, AssetsByNumber) {
    Files::CreateFolder(folder + "/content/assets");
    Files::Replace(folder + "/content/assets/12.json",
                   R"({"type": "Zandrel.Custom.ZDRuntimeResources", "entrys": [{"fileName": "7"}]})");
    auto& table = static_cast<ZDRuntimeResources&>(Assets::Create(TypeOf<ZDRuntimeResources>()));
    table.entrys = {{.fileName = "12"}};
    const Type& wanted = TypeOf<ZDRuntimeResources>();
    Ref<Object> found = table.LoadFromID(12, wanted);
    ASSERT_TRUE(found);
    EXPECT_EQ(static_cast<ZDRuntimeResources&>(*found).entrys.at(0).fileName, "7");
    EXPECT_FALSE(table.LoadFromID(7, wanted));
    table.entrys.push_back({.fileName = "12b"});
    EXPECT_THROW(table.LoadFromID(12, wanted), std::invalid_argument);
    EXPECT_TRUE(table.Unload(found));
    FrameLoop::Step(1);
    EXPECT_FALSE(found);
}
