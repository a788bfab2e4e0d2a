#include <filesystem>
#include <unistd.h>
#include "engine/audio/AudioClip.h"
#include "engine/device/Files.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stages.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"
#include "tests/fuzz/Damage.h"

using namespace engine;

namespace {
/// Things of the showcase. What can be read of them then lives in it for a moment.
class GraphTarget : public Target {
public:
    GraphTarget() {
        Files::UseRoot(folder, "fuzz");
        Files::CreateFolder(folder);
        AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(folder));
        Stages::Use("showcase");
        Ref<SceneLoad> load = Scenes::Load("Showcase");
        while (load && !load->IsDone()) FrameLoop::Step(1);
        FrameLoop::Step(3);
        tools.InitializeSerializer();
        assets.TryLockDatabaseFile();
        assets.LoadChanges();
        auto& container = *Assets::Load<ResourcesContainer>("ResourcesContainer");
        assets.LoadContainerDatas(container);
        for (size_t i = 1; i <= container.Entries.size(); ++i) {  // a damaged number may name any of them
            Object* asset = assets.GetCachedLocalAsset(static_cast<int32_t>(i));
            if (Ref<Texture> texture = As<Texture>(asset)) texture->IsReadable();
            if (Ref<AudioClip> clip = As<AudioClip>(asset)) clip->LoadData();
        }
        for (const char* name :
             {"Ball", "Door", "Figure", "CookieJar", "AppleTree", "WobbleToy", "OneItemSpawner", "Lamp"}) {
            MemoryStream stream;
            SerializerOutput output(4096, &stream);
            Ref<SceneObject> thing = Assets::Load<SceneObject>(name);
            SceneObject* roots[] = {thing};
            tools.SerializationTree().WriteObjects(assets, output, roots);
            output.Flush();
            sound.push_back(stream.bytes);
        }
    }
    ~GraphTarget() override { std::filesystem::remove_all(folder); }

    void Read(const Bytes& bytes) override {
        MemoryStream stream(bytes);
        SerializerInput input(8192, &stream);
        auto roots = tools.DeserializationTree().LoadObjects(assets, input, nullptr);
        FrameLoop::Step(1);
        for (const auto& root : roots) DestroyNow(root);
        FrameLoop::Step(1);
    }

private:
    std::string folder = "/dev/shm/fuzz" + std::to_string(getpid());
    SharingSerializationHelper tools;
    RuntimeAssetDatabase assets{folder + "/data", folder + "/lock"};
};
}

std::unique_ptr<Target> Target::Graphs() { return std::make_unique<GraphTarget>(); }
