#include <filesystem>
#include <unistd.h>
#include "engine/audio/AudioClip.h"
#include "engine/device/Files.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/Assets.h"
#include "engine/scene/LifeCycle.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"
#include "tests/fuzz/Damage.h"

using namespace engine;

namespace {
Asset* LoadFuzzTexture(const std::string& name) {
    return name == "FuzzTexture" ? Texture::Create(name, 8, 4, PixelFormat::Bytes, false, Bytes(4 * 8 * 4)) : nullptr;
}
Asset* LoadFuzzSound(const std::string& name) {
    return name == "FuzzSound" ? AudioClip::Create(name, 60, 2, 48000) : nullptr;
}
const bool hasFuzzAssets =
    Assets::AddLoader(TypeOf<Texture>(), LoadFuzzTexture) && Assets::AddLoader(TypeOf<AudioClip>(), LoadFuzzSound);

class AssetFileTarget : public Target {
public:
    AssetFileTarget() {
        std::filesystem::create_directories(folder);
        Files::UseRoot(folder, "fuzz");
        AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(folder));
        container.Entries = {{"Sprite", "hat", 1},
                             {"Texture", "FuzzTexture", 2, true},
                             {"AudioClip", "FuzzSound", 3, true},
                             {"Sprite", "shoe", 4}};
        RuntimeAssetDatabase game(file, folder + "/lock");
        Open(game);
        game.UnlockDatabaseFile();
        sound.push_back(Files::ReadAll(file));
        notes = Files::ReadAll(file + ".numbers");
    }
    ~AssetFileTarget() override { std::filesystem::remove_all(folder); }

    void Read(const Bytes& bytes) override {
        Write(bytes);  // with its notes no damage makes it useless
        Files::Replace(file + ".numbers", notes);
        RuntimeAssetDatabase mended(file, folder + "/lock");
        try {
            Open(mended);
        } catch (...) {
            std::abort();
        }
        mended.UnlockDatabaseFile();

        Write(bytes);
        Files::DeleteFile(file + ".numbers");
        RuntimeAssetDatabase game(file, folder + "/lock");
        Open(game);
        std::exception_ptr damage;  // of one asset: the others are still there
        for (int32_t identifier = 1; identifier < 6; ++identifier) {
            try {
                DestroyNow(game.GetCachedDiskAsset(identifier));
            } catch (const std::runtime_error&) {
                damage = std::current_exception();
            }
        }
        game.UnlockDatabaseFile();
        LifeCycle::FreeMemory();
        AssetMemory::UnloadUnused();  // as after each load of the game, or the list of what was read would only grow
        AssetMemory::TidyIfAsked();
        if (damage) std::rethrow_exception(damage);
    }

private:
    std::string folder = "/dev/shm/fuzz" + std::to_string(getpid()), file = folder + "/data";
    Bytes notes;
    ResourcesContainer& container = static_cast<ResourcesContainer&>(Assets::Create(TypeOf<ResourcesContainer>()));

    void Write(const Bytes& bytes) {
        FileStream stream(file, FileMode::Create);
        stream.Write(bytes);
        stream.Close();
    }

    void Open(RuntimeAssetDatabase& game) {
        game.TryLockDatabaseFile();
        game.LoadChanges();
        game.LoadContainerDatas(container);
    }
};
}

std::unique_ptr<Target> Target::AssetFile() { return std::make_unique<AssetFileTarget>(); }
