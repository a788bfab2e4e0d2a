#include "engine/device/json/Json.h"
#include "engine/render/Texture.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/client/FileClientWrapper.h"
#include "game/promotion/client/WebFileClient.h"
#include "game/promotion/data/GameInfo.h"
#include "tests/game/promotion/ContentServer.h"
#include "tests/game/promotion/PromotionFixture.h"

using namespace FileClientExtensions;

namespace {
class WebContent : public PromotionFixture {
protected:
    ContentServer server;
    const std::string cache = Files::Persistent() + "/Client/CacheFilesV2";
    std::shared_ptr<WebFileClient> client;

    WebContent() { Restart(); }

    void Restart() {
        FrameLoop::Step(65);  // the cache saves its index
        client = std::make_shared<WebFileClient>(server.url + "/index.json", Files::Persistent() + "/Client");
    }
    Task<std::string> Ask(const std::string& key, CancelToken token = {}) {
        GetFileParameters parameters(key);
        return client->GetFileAsync(parameters, token);
    }
    std::string Content(const std::string& key) {
        const std::string path = Wait(Ask(key));
        return path.empty() ? "none" : Files::ReadText(path);
    }
    auto Asked(const std::string& request) { return std::ranges::count(server.Requests(), request); }
    int CachedFiles() const {
        return static_cast<int>(std::ranges::count_if(std::filesystem::directory_iterator(cache), [](auto& file) {
            return file.path().filename() != "CacheFile.json";
        }));
    }
};

Task<std::string> Shout(std::string path, CancelToken) {
    Files::Replace(path + "-loud", Files::ReadText(path) + "!");
    co_return path + "-loud";
}
}

TEST_F(WebContent, OnlyWhatHasChangedIsDownloadedAgain) {
    server.Put("a", {"apple"});
    server.Put("b", {"bread"});
    Task<std::string> first = Ask("a"), second = Ask("a");
    EXPECT_EQ(Wait(first), Wait(second));
    EXPECT_EQ(Content("b"), "bread");
    Restart();
    EXPECT_EQ(Content("a") + Content("b"), "applebread");
    EXPECT_EQ(server.Requests(), (Lines{"200 index.json", "200 a", "200 b", "304 index.json"}));

    server.Put("b", {"butter", "2"});
    Wait(client->InitializeAsync(true, {}));
    EXPECT_EQ(Wait(client->GetFileState("a", {})), FileState::Ready);
    EXPECT_EQ(Wait(client->GetFileState("b", {})), FileState::RequireUpdate);
    EXPECT_EQ(Content("a") + Content("b"), "applebutter");
    EXPECT_EQ(server.Requests().size(), 6u);
    EXPECT_EQ(CachedFiles(), 2);

    Wait(client->DeleteCache());
    EXPECT_EQ(CachedFiles(), 0);
    EXPECT_EQ(Files::ReadText(cache + "/CacheFile.json"), R"({"Entries":[]})");
}

TEST_F(WebContent, OfflineItServesWhatItHas) {
    server.Put("Texts/a", {"apple"});
    server.Put("Texts/b", {"bread"});
    Content("Texts/a");
    server.Put("Texts/a", {"apricot", "2"});
    Restart();
    Device::Current().network = "none";
    EXPECT_EQ(Content("Texts/a"), "apple");
    EXPECT_EQ(Wait(client->ListFilesAsync("Texts", {})), Lines{"Texts/a"});
    EXPECT_THROW(Wait(LoadObjectFromJsonAsync<GameInfo>(client.get(), "Texts/b", {})), InternetNotReachableException);
    EXPECT_TRUE(OnlyProblemSays("Internet not reachable"));

    Device::Current().network = "carrier";
    EXPECT_EQ(Wait(client->ListFilesAsync("Texts", {})), (Lines{"Texts/a", "Texts/b"}));
    Device::Current().network = "none";
    EXPECT_EQ(Content("Texts/a"), "apple");  // although it knows by now that this is outdated
    EXPECT_TRUE(OnlyProblemSays("Internet not reachable"));
}

TEST_F(WebContent, AfterAFailedDownloadTheOldCopyIsShown) {
    const std::pair<ContentServer::File, const char*> troubles[] = {
        {{"not here", "2", 404}, "404"},
        {{"busy", "2", 503}, "503"},
        {{.body = "apricot", .version = "2", .isCut = true}, "bytes"}};
    server.Put("a", {"apple"});
    Content("a");
    for (auto& [file, words] : troubles) {
        server.Put("a", file);
        Restart();
        for (int i = 0; i < 3; ++i) EXPECT_EQ(Content("a"), "apple");
        EXPECT_TRUE(OnlyProblemSays(words));  // once
        EXPECT_EQ(CachedFiles(), 1);
    }
    server.Put("a", {"apricot", "2"});
    FrameLoop::Step(620);
    EXPECT_EQ(Content("a"), "apricot");  // asked for again after a while
}

TEST_F(WebContent, FourDownloadAtOnceAndACancelledOneLeavesNothing) {
    CancelSource source;
    std::vector<Task<std::string>> loads;
    for (std::string key : {"0", "1", "2", "3", "4"}) server.Put(key, {.body = "watermelon", .stalls = true});
    for (std::string key : {"0", "1", "2", "3", "4"})
        loads.push_back(Ask(key, key == "0" ? source.Token() : CancelToken()));
    StepUntil([&] { return server.Requests().size() == 5; });
    FrameLoop::Step(15);
    EXPECT_EQ(server.Requests().size(), 5u);  // the index and four files
    EXPECT_EQ(Wait(client->GetFileState("1", {})), FileState::Downloading);

    source.Cancel();
    EXPECT_THROW(Wait(loads[0]), Cancelled);
    StepUntil([&] { return server.Requests().size() == 6; });
    EXPECT_EQ(server.Requests().back(), "200 4");
    server.GoOn();
    for (size_t i = 1; i < loads.size(); ++i) EXPECT_EQ(Files::ReadText(Wait(loads[i])), "watermelon");
    EXPECT_EQ(CachedFiles(), 4);
    EXPECT_EQ(Wait(client->GetFileState("0", {})), FileState::None);
}

TEST_F(WebContent, ABadIndexLeavesTheCacheInUse) {
    server.Put("a", {"apple"});
    Content("a");
    const ContentServer::File indexes[] = {{"busy", "", 503},
                                           {R"({"FileInfos": [)"},
                                           {R"({"FileInfos": 7})"},
                                           {.body = R"({"FileInfos": []}                    )", .isCut = true},
                                           {R"({"FileInfos": [{"Key": "b"}, {"Key": "b"}]})"}};
    for (const ContentServer::File& index : indexes) {
        server.Put("index.json", index);
        Restart();
        EXPECT_EQ(Content("a"), "apple") << index.body;
        EXPECT_EQ(client->InitState(), InitializationState::Failed);
        const Lines lines = Problems();
        ASSERT_EQ(lines.size(), 3u);
        EXPECT_EQ(lines[0], "Failed to get hosting config" + lines[1]);
        EXPECT_TRUE(lines[2].starts_with("a does not exist in _existingObjects dictionary! Init state is Failed"));
    }
}

TEST_F(WebContent, WhatIsCachedShowsWhileTheIndexIsOnItsWay) {
    server.Put("a", {"apple"});
    Content("a");
    server.Put("a", {"apricot", "2"});
    server.Put("index.json", {.stalls = true});
    Restart();
    Task<std::string> ask = Ask("a");
    FrameLoop::Step(90);
    ASSERT_TRUE(ask.IsDone());
    EXPECT_EQ(Files::ReadText(ask.Result()), "apple");
    server.GoOn();
    StepUntil([&] { return Asked("200 a") == 2; });  // so that the next run begins with it
    EXPECT_EQ(Content("a"), "apricot");
}

TEST_F(WebContent, WhatHasGoneFromTheDiskWaitsForTheIndex) {
    server.Put("a", {"apple"});
    const std::string path = Wait(Ask("a"));
    server.Put("index.json", {.stalls = true});
    Restart();
    Task<std::string> ask = Ask("a");
    FrameLoop::Step(30);
    Files::DeleteFile(path);
    FrameLoop::Step(60);
    EXPECT_FALSE(ask.IsDone());
    server.GoOn();
    EXPECT_EQ(Files::ReadText(Wait(ask)), "apple");
}

TEST_F(WebContent, ASickServerIsNotAskedAgainAndAgain) {
    server.Put("endless", {std::string(17 << 20, 'x')});
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Content("endless"), "none");
    EXPECT_TRUE(OnlyProblemSays("The answer is larger than"));
    EXPECT_EQ(Asked("200 endless"), 1);
    EXPECT_EQ(CachedFiles(), 0);

    server.Put("index.json", {"busy", "", 503});
    Restart();
    for (const char* key : {"a", "b", "c"}) EXPECT_EQ(Content(key), "none");
    EXPECT_EQ(Asked("503 index.json"), 1);
    FrameLoop::Step(620);
    Content("a");
    EXPECT_EQ(Asked("503 index.json"), 2);
    Problems();
}

TEST_F(WebContent, TheCacheLeavesRoomForSaves) {
    for (const char* key : {"a", "b", "c", "d"}) server.Put(key, {"apple"});
    client->Cache().largestTotal = 12;
    for (const char* key : {"a", "b", "c"}) EXPECT_EQ(Content(key), "apple");
    EXPECT_EQ(CachedFiles(), 2);
    EXPECT_EQ(Wait(client->GetFileState("a", {})), FileState::None);  // the oldest

    Device::Current().freeMB = 100;
    EXPECT_EQ(Content("d"), "none");
    EXPECT_TRUE(OnlyProblemSays("The disk is nearly full"));
    EXPECT_EQ(Content("c"), "apple");
    Device::Current().freeMB = 8000;
}

TEST_F(WebContent, TheCacheDropsWhatItCannotTrust) {
    for (const char* key : {"whole", "emptied", "deleted"}) server.Put(key, {"apple"});
    Content("whole");
    Files::Replace(Wait(Ask("emptied")), "");
    Files::DeleteFile(Wait(Ask("deleted")));
    Write(cache + "/half-a-download", "app");
    Restart();
    EXPECT_EQ(Wait(client->Cache().GetLocalKeys([](auto&) { return true; }, {})), Lines{"whole"});
    EXPECT_EQ(CachedFiles(), 1);

    for (const char* index : {R"({"Entries": [{"Key": "who)", "{}"}) {
        FrameLoop::Step(65);
        Write(cache + "/CacheFile.json", index);
        Restart();
        EXPECT_EQ(Content("whole"), "apple");
        EXPECT_TRUE(OnlyProblemSays("Exception while reading cache file:"));
        EXPECT_EQ(CachedFiles(), 1);
    }
}

TEST_F(WebContent, AnIndexThatCouldNotBeWrittenIsWrittenLater) {
    server.Put("a", {"apple"});
    Content("a");
    Files::CreateFolder(cache + "/CacheFile.json.part");
    FrameLoop::Step(200);  // it tries every second, and complains once
    EXPECT_TRUE(OnlyProblemSays("CacheFile.json"));
    Files::DeleteFolder(cache + "/CacheFile.json.part");
    Restart();
    EXPECT_EQ(Wait(client->GetFileState("a", {})), FileState::Ready);
}

TEST_F(WebContent, KeysAreEscapedAndNeverLeadOut) {
    server.Put("Promo/b ä", {"listed under its plain name"});
    server.Put("Promo/b%20%c3%a4", {"bear"});
    server.Put("Promo/../../escape", {"outside"});
    FileClientWrapper folder(client.get(), "Promo/");
    EXPECT_EQ(Files::ReadText(Wait(FetchAsync(&folder, GetFileParameters("b ä"), {}))), "bear");
    EXPECT_EQ(Wait(FetchAsync(&folder, GetFileParameters("../../escape"), {})), "");
    EXPECT_TRUE(OnlyProblemSays("leads out"));
    EXPECT_EQ(server.Requests().size(), 2u);
}

TEST_F(WebContent, ADownloadReportsProgressAndIsPreprocessedOnce) {
    server.Put("a", {"apple"});
    std::pair<uint64_t, uint64_t> told;
    GetFileParameters parameters("a");
    parameters.Preprocess = Shout;
    parameters.ProgressCallback = [&](uint64_t progress, uint64_t total) { told = {progress, total}; };
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Files::ReadText(Wait(client->GetFileAsync(parameters, {}))), "apple!");
    EXPECT_EQ(told, (std::pair<uint64_t, uint64_t>(5, 5)));
    EXPECT_TRUE(Wait(client->ProcessFile("a", Shout, {})));
    EXPECT_FALSE(Wait(client->ProcessFile("b", Shout, {})));
    EXPECT_EQ(Content("a"), "apple!!");
    EXPECT_EQ(CachedFiles(), 1);
}

TEST_F(WebContent, WhatIsDamagedIsFetchedAgainInTheNextRun) {
    const std::string picture = Files::ReadText(Files::FindContent("Service/CrossPromo/Icons/fox-camp.png"));
    auto load = [&] {
        FileClientWrapper folder(client.get(), "Promo/");
        const bool hasRecord = Wait(LoadObjectFromJsonAsync<GameInfo>(&folder, "game", {})).has_value();
        Ref<Texture> texture = Wait(CreateTextureFromKeyAsync(&folder, "icon", false, {}));
        const bool hasPicture = texture;
        DestroyNow(texture);
        return hasRecord && hasPicture;
    };
    for (const char* key : {"Promo/game", "Promo/icon"}) server.Put(key, {"<html>Please log in</html>"});
    EXPECT_FALSE(load());
    server.Put("Promo/game", {"{}"});
    server.Put("Promo/icon", {picture});
    EXPECT_FALSE(load());
    EXPECT_EQ(Problems().size(), 4u);
    EXPECT_EQ(server.Requests().size(), 3u);
    Restart();
    EXPECT_TRUE(load());

    Files::Replace(Wait(Ask("Promo/game")), "{");  // by a failing disk
    for (const std::string& index : Files::ListFiles(Files::Persistent() + "/HTTPClient"))
        Files::Replace(index, Files::ReadText(index).substr(0, 60));
    Restart();
    EXPECT_FALSE(load());
    EXPECT_TRUE(OnlyProblemSays("Failed to parse json"));
    Restart();
    EXPECT_TRUE(load());
}

TEST_F(WebContent, DamagedFilesCostOneLineEach) {
    const std::string picture = Files::ReadText(Files::FindContent("Service/CrossPromo/Icons/fox-camp.png"));
    server.Put("whole.png", {picture});
    server.Put("half.png", {picture.substr(0, picture.size() / 2)});
    server.Put("huge.png", {std::string(picture).replace(16, 2, "\x01\x01")});
    server.Put("text", {R"({"PublicName": )"});
    server.Put("long", {"{\"" + std::string(5 << 20, 'x')});
    std::string options = "{}";
    for (int i = 0; i < 20000; ++i) options += ",{}";
    server.Put("many", {"{\"ABAssetOptions\": [" + options + "]}"});
    server.Put("wide", {std::string("\xFF\xFE{\0\"\0P\0u\0b\0l\0i\0c\0N\0a\0m\0e\0\"\0:\0\"\0\xE4\0\"\0}\0", 38)});

    Ref<Texture> texture = Wait(CreateTextureFromKeyAsync(client.get(), "whole.png", false, {}));
    EXPECT_EQ(texture->Width(), 300);
    DestroyNow(texture);
    EXPECT_EQ(Wait(LoadObjectFromJsonAsync<GameInfo>(client.get(), "wide", {}))->PublicName, "ä");
    for (std::string key : {"half.png", "huge.png", "text"}) {
        EXPECT_FALSE(Wait(CreateTextureFromKeyAsync(client.get(), key, false, {})));
        EXPECT_TRUE(OnlyProblemSays(key + " is damaged"));
    }
    EXPECT_FALSE(Wait(LoadObjectFromJsonAsync<GameInfo>(client.get(), "text", {})));
    EXPECT_TRUE(OnlyProblemSays(R"(Failed to parse json at location:text value: {"PublicName":  exception : )"));
    EXPECT_FALSE(Wait(LoadObjectFromJsonAsync<GameInfo>(client.get(), "many", {})));
    EXPECT_TRUE(OnlyProblemSays("more than 20000 values"));
    EXPECT_FALSE(Wait(LoadObjectFromJsonAsync<GameInfo>(client.get(), "long", {})));
    const Lines lines = Problems();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_LT(lines[0].size(), 10000u);  // it quotes the file, but not all of it
    EXPECT_NE(lines[0].find("exception : line 1, column"), std::string::npos);
    EXPECT_FALSE(Wait(LoadBundleFromKeyAsync(client.get(), "half.png", {})));
    EXPECT_TRUE(OnlyProblemSays("Could not load the bundle half.png"));
}
