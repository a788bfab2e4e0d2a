#include <algorithm>
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>
#include "Hex.h"
#include "engine/device/Files.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"

static Asset* LoadTestTexture(const std::string& name) {
    if (!name.starts_with("TestTexture")) return nullptr;
    Texture* texture = Texture::Create(name, 200, 100, PixelFormat::Bytes, false,
                                       Bytes(4 * 200 * 100, static_cast<std::byte>(name.back())));
    texture->wrapV = TextureWrap::Repeat;
    return texture;
}
static const bool hasTestTextures = Assets::AddLoader(TypeOf<Texture>(), LoadTestTexture);

class AssetDatabase : public testing::Test {
protected:
    std::string root = testing::TempDir() + "AssetDatabase" + std::to_string(getpid());
    std::string file = root + "/assetsData.assets", lock = root + "/assetsData.lock";

    void SetUp() override {
        Files::CreateFolder(root);
        Files::UseRoot(root, "game");
        AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(root));
    }
    void TearDown() override {
        AppFileInterface::SetFileInterface(nullptr);
        Files::DeleteFolder(root);
    }

    static ContainerEntry Picture(const std::string& name, int32_t hash) { return {"Texture", name, hash, true}; }

    /// What a game does before it reads its first save.
    static void Open(RuntimeAssetDatabase& game, std::vector<ContainerEntry> entries) {
        auto& container = static_cast<ResourcesContainer&>(Assets::Create(TypeOf<ResourcesContainer>()));
        container.Entries = std::move(entries);
        ASSERT_TRUE(game.TryLockDatabaseFile());
        game.LoadChanges();
        game.ResetLocalContainerDatas();
        game.LoadContainerDatas(container);
        DestroyNow(&container);
    }
};

TEST_F(AssetDatabase, GamesAgreeOnNumbers) {
    RuntimeAssetDatabase castle(file, lock), village(file, lock);
    Open(castle, {{"SceneObject", "Hat", 11}, {"Sprite", "hat", 12}});
    EXPECT_EQ(ToHex(Files::ReadAll(file)), "02 00 00 00 00 0B 00 00 00 00 0C 00 00 00");
    EXPECT_FALSE(village.TryLockDatabaseFile());  // one at a time
    castle.UnlockDatabaseFile();
    Open(village, {{"Sprite", "hat", 12}, {"Sprite", "shoe", 13}});
    village.UnlockDatabaseFile();
    ASSERT_TRUE(castle.TryLockDatabaseFile());
    castle.UnlockDatabaseFile();  // without having looked: the other game's entry stays
    EXPECT_EQ(ToHex(Files::ReadAll(file)), "03 00 00 00 00 0B 00 00 00 00 0C 00 00 00 00 0D 00 00 00");

    ASSERT_TRUE(castle.TryLockDatabaseFile());
    castle.DeleteExistingDataAndReset();
    castle.UnlockDatabaseFile();
    EXPECT_EQ(ToHex(Files::ReadAll(file)), "00 00 00 00");
}

TEST_F(AssetDatabase, PicturesReachGamesThatLackThem) {
    RuntimeAssetDatabase castle(file, lock), village(file, lock);
    Open(castle, {{"Sprite", "hat", 12}, Picture("TestTexture7", 77)});
    Ref<Texture> own = Assets::Load<Texture>("TestTexture7");
    EXPECT_EQ(castle.GetUniqueIdForAsset(*own), 2);
    EXPECT_EQ(castle.GetCachedLocalAsset(2), own.Get());
    castle.UnlockDatabaseFile();

    Open(village, {});
    EXPECT_EQ(village.GetCachedLocalAsset(2), nullptr);
    EXPECT_EQ(village.GetCachedDiskAsset(1), nullptr);  // nobody stored what it looks like
    for (int32_t identifier : {0, -1, 3}) EXPECT_EQ(village.GetCachedDiskAsset(identifier), nullptr);
    Ref<Texture> made = As<Texture>(village.GetCachedDiskAsset(2));
    ASSERT_TRUE(made);
    EXPECT_NE(made.Get(), own.Get());
    EXPECT_EQ(made->name, "TestTexture7");
    EXPECT_EQ(made->Width(), 200);
    EXPECT_EQ(made->wrapU, TextureWrap::Clamp);
    EXPECT_EQ(made->wrapV, TextureWrap::Repeat);
    EXPECT_TRUE(std::ranges::equal(made->Bytes(), own->Bytes()));
    EXPECT_EQ(village.GetCachedDiskAsset(2), made.Get());
    EXPECT_EQ(village.GetUniqueIdForAsset(*made), 2);
    int32_t id = made.Id();
    DestroyNow(made);
    village.CleanCacheData();
    EXPECT_NE(village.GetCachedDiskAsset(2)->Id(), id);
}

TEST_F(AssetDatabase, RoomIsMadeOnlyOfWhatCanBeMadeAgain) {
    const std::vector<ContainerEntry> own{
        Picture("TestTexture1", 11), {"Sprite", "hat", 12}, Picture("TestTexture2", 22)};
    RuntimeAssetDatabase castle(file, lock), village(file, lock);
    Open(castle, {own[0]});
    castle.UnlockDatabaseFile();
    Open(village, {Picture("TestTexture7", 77)});
    village.UnlockDatabaseFile();
    const Bytes before = Files::ReadAll(file);
    Open(castle, own);
    castle.UnlockDatabaseFile();
    const Bytes whole = Files::ReadAll(file);

    ASSERT_TRUE(castle.TryLockDatabaseFile());
    castle.MakeRoom();
    castle.UnlockDatabaseFile();
    EXPECT_EQ(Files::ReadAll(file).size(), before.size());
    Open(castle, own);
    EXPECT_TRUE(castle.GetCachedDiskAsset(2));
    castle.UnlockDatabaseFile();
    EXPECT_TRUE(Files::ReadAll(file) == whole);

    Files::DeleteFile(file + ".numbers");
    ASSERT_TRUE(village.TryLockDatabaseFile());
    village.MakeRoom();  // the last are the castle's
    village.UnlockDatabaseFile();
    EXPECT_TRUE(Files::ReadAll(file) == whole);
}

TEST_F(AssetDatabase, AKilledGameLosesNothing) {
    auto append = [&](int32_t firstHash, int times) {  // in a process of its own
        pid_t child = fork();
        if (child != 0) return child;
        close(STDERR_FILENO);
        RuntimeAssetDatabase game(file, lock);
        auto& container = static_cast<ResourcesContainer&>(Assets::Create(TypeOf<ResourcesContainer>()));
        for (int32_t i = 0; i < times; ++i) {
            for (int32_t more = 0; more < 5; ++more)
                container.Entries.push_back(Picture("TestTexture" + std::to_string(more), firstHash + 5 * i + more));
            while (!game.TryLockDatabaseFile()) usleep(50);
            game.LoadChanges();
            game.LoadContainerDatas(container);
            game.UnlockDatabaseFile();
        }
        _exit(0);
    };
    auto hashes = [&] {
        Bytes bytes = Files::ReadAll(file);
        std::vector<int32_t> found;
        for (size_t at = 4; at < bytes.size();) {
            int32_t hash, size = 0;
            std::memcpy(&hash, &bytes.at(at + 1), 4);
            if (bytes.at(at) != std::byte{}) std::memcpy(&size, &bytes.at(at + 5), 4);
            at += static_cast<size_t>(bytes.at(at) != std::byte{} ? 9 + size : 5);
            found.push_back(hash);
            EXPECT_LE(at, bytes.size());
        }
        return found;
    };

    RuntimeAssetDatabase reader(file, lock);
    std::vector<int32_t> before;
    int fromVictims = 0;
    for (int round = 1; round <= 10; ++round) {
        auto pictures = [&] {
            return Files::FileExists(file) ? std::filesystem::file_size(file) / (4 * 200 * 100) : 0;
        };
        const auto enough =
            pictures() + 24;  // more than the other one writes: the victim is at work, on a busy machine too
        pid_t victim = append(100000 * round, 10000), other = append(100000 * round + 50000, 4);
        for (int waits = 0; waits < 100000 && pictures() < enough; ++waits) usleep(200);
        usleep(static_cast<useconds_t>(170 * round));
        kill(victim, SIGKILL);
        int status = 0;
        waitpid(victim, nullptr, 0);
        waitpid(other, &status, 0);
        EXPECT_EQ(status, 0);

        Open(reader, {{"Sprite", "after", round}});  // cuts off what is only half there
        reader.UnlockDatabaseFile();
        std::vector<int32_t> now = hashes();
        ASSERT_GE(now.size(), before.size());
        EXPECT_TRUE(std::equal(before.begin(), before.end(), now.begin()));
        for (int32_t i = 0; i < 20; ++i) EXPECT_EQ(std::ranges::count(now, 100000 * round + 50000 + i), 1);
        fromVictims += static_cast<int>(now.size() - before.size()) - 21;
        before = now;
    }
    EXPECT_GT(fromVictims, 20);
}

TEST_F(AssetDatabase, WhatALostWriteLeftIsOverwritten) {
    Files::Replace(file, FromHex("01 00 00 00 00 0B 00 00 00 00 00 00 00 00 00 00 00 00 00 00"));
    RuntimeAssetDatabase game(file, lock);
    Open(game, {{"Sprite", "hat", 12}});
    EXPECT_EQ(ToHex(Files::ReadAll(file)), "02 00 00 00 00 0B 00 00 00 00 0C 00 00 00");
}

TEST_F(AssetDatabase, DamageIsNoticed) {
    for (const char* bytes : {"05 00 00 00 00 0B 00 00 00", "02 00 00 00 01 0B 00 00 00 FF FF FF 7F 00 00"}) {
        Files::Replace(file, FromHex(bytes));
        RuntimeAssetDatabase game(file, lock);
        ASSERT_TRUE(game.TryLockDatabaseFile());
        EXPECT_THROW(game.LoadChanges(), std::runtime_error);
    }
    RuntimeAssetDatabase game(root + "/missing/data", lock);
    EXPECT_THROW(game.TryLockDatabaseFile(), std::exception);  // waiting would not help
}
