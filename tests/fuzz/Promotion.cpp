#include <filesystem>
#include <unistd.h>
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Stages.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/promotion/blueprints/AssetBundle.h"
#include "game/promotion/client/DataHostingConfig.h"
#include "game/promotion/client/FileCacheService.h"
#include "game/promotion/data/BundleIdentifierShortner.h"
#include "game/promotion/data/CrossPromoConfiguration.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/events/CrossPromoUtils.h"
#include "game/promotion/installs/CrossPromoData.h"
#include "game/promotion/texts/SimpleVarReplacer.h"
#include "game/promotion/texts/TranslationData.h"
#include "tests/fuzz/Damage.h"

namespace {
/// Reads what a content server sends, or what was kept of it.
class ServedTarget : public Target {
public:
    ServedTarget() { Files::UseRoot(folder, "fuzz"); }
    ~ServedTarget() override { std::filesystem::remove_all(folder); }

protected:
    const std::string folder = "/dev/shm/fuzz" + std::to_string(getpid());

    void AddText(std::string_view text) {
        auto bytes = std::as_bytes(std::span(text));
        sound.emplace_back(bytes.begin(), bytes.end());
    }
    void AddShipped(const std::string& key) { sound.push_back(Files::ReadAll(Files::FindContent("Service/" + key))); }
    static std::string_view TextIn(const Bytes& bytes) {
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }
    template <class T> static void Finish(const Task<T>& task) {
        while (!task.IsDone()) FrameLoop::FinishWork();
        task.Result();
    }
};

/// The server's index and the cache's. Each text is read as both.
class IndexesTarget : public ServedTarget {
public:
    IndexesTarget() {
        AddShipped("index.json");
        AddText(Json::Write(FileCacheService::CacheFile{std::vector{entry, {"other", "2", {9, 9, 9}}}}));
    }

    void Read(const Bytes& bytes) override {
        Files::CreateFolder(folder + "/CacheFilesV2");
        Files::Replace(folder + "/CacheFilesV2/CacheFile.json", bytes);
        Files::Replace(folder + "/CacheFilesV2/" + entry.FileName(), "apple");
        auto cache = std::make_shared<FileCacheService>(folder);
        Finish(cache->DeleteAllCachedFiles());
        Json::Read<DataHostingConfig>(TextIn(bytes));
    }

private:
    const FileCacheService::CacheEntry entry{"Games/one.json", "1", {1, 2, 3}};
};

/// Each text is read as every kind of record, and used.
class PromotionsTarget : public ServedTarget {
public:
    PromotionsTarget() {
        for (const char* key : {"CrossPromo/Configuration.json", "CrossPromo/Games/coral-cove.json",
                                "CrossPromo/BundleIdentifierShortner.json", "Translations/Arabic.json"})
            AddShipped(key);
        AddText(Json::Write(CrossPromoData{{CrossPromoUtils::CreateTrackEntry("com.a.one", Customizer("corner"))}}));
        AddText(R"({"StringOptions": [{"Key": "{A}", "Value": "{B}{B}"}, {"Key": "{B}", "Value": "{A}"}],
            "ABAssetOptions": [{"Key": "a", "Offset": 1e300, "Values": [{"Weight": 2147483647}, {"Weight": 2147483647}]}]})");
    }

    void Read(const Bytes& bytes) override {
        const std::string_view text = TextIn(bytes);
        const auto game = Json::Read<GameInfo>(text);
        for (const DynamicProperty* option : game.GetOptions()) GameInfoExtensions::TryGetAbTexture(game, option->Key);
        SimpleVarReplacer replacer;
        GameInfoExtensions::AddDynamicReplacements(game, replacer);
        replacer.Replace("{A}{B}{}");
        Json::Read<CrossPromoConfiguration>(text);
        Json::Read<BundleIdentifierShortner>(text);
        Json::Read<CrossPromo::TranslationData>(text);
        Json::Read<CrossPromoData>(text).RemoveOldEntries();
    }
};

/// As downloaded and as unpacked. What can be loaded is copied, and so woken.
class BundlesTarget : public ServedTarget {
public:
    BundlesTarget() {
        Stages::Use("promotion");
        AddShipped("CrossPromo/Gate.bundle");
        Finish(ResourceBundle::RecompressAsync(Files::FindContent("Service/CrossPromo/Gate.bundle"), file));
        sound.push_back(Files::ReadAll(file));
    }

    void Read(const Bytes& bytes) override {
        FrameLoop::Step(1);  // destroys what the last bundle made
        Files::Replace(file, bytes);
        AssetBundle bundle("Gate.bundle", AssetBundle::Open(file));
        if (Ref<SceneObject> blueprint = bundle.LoadBlueprint("TinyGate")) Destroy(&Copy(*blueprint));
        Finish(ResourceBundle::RecompressAsync(file, file + "-decompressed"));
    }

private:
    const std::string file = Files::Persistent() + "/bundle";
};
}

std::unique_ptr<Target> Target::Indexes() { return std::make_unique<IndexesTarget>(); }
std::unique_ptr<Target> Target::Promotions() { return std::make_unique<PromotionsTarget>(); }
std::unique_ptr<Target> Target::Bundles() { return std::make_unique<BundlesTarget>(); }
