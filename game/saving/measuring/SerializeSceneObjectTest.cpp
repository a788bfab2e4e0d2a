#include "game/saving/measuring/SerializeSceneObjectTest.h"
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/SceneObject.h"
#include "game/saving/folder/AtExit.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/assets/AtlassBuilder.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"
#include "game/serialization/graph/SpriteProvider.h"

static std::string MeasuringFile(const char* name = "objects.bin") { return Files::Join(Files::Persistent(), name); }

template <class F> void SerializeSceneObjectTest::Press(const std::string& label, F run) {
    Stopwatch watch;
    if (!assets->TryLockDatabaseFile()) return Log::Error("Another game is measuring", this);
    AtExit unlock([this] { Log::Try([this] { assets->UnlockDatabaseFile(); }, this); });
    run(watch);
    if (deleteButton) deleteButton->SetActive(Files::FileExists(MeasuringFile()));
    Log::Info(label + "  Elapsed miliseconds: " + std::to_string(watch.Milliseconds()));
}

void SerializeSceneObjectTest::Wake() {
    ShareFolder::Serializers().InitializeSerializer();
    assets = std::make_shared<RuntimeAssetDatabase>(MeasuringFile("data.bin"), MeasuringFile("data.lock"));
    Press("Prepare", [this](Stopwatch&) {
        assets->LoadChanges();
        assets->LoadContainerDatas(*std::exchange(container, nullptr));
    });
}

void SerializeSceneObjectTest::OnDestroyed() { assets->UnlockDatabaseFile(); }

void SerializeSceneObjectTest::Serialize() {
    Press("Serialize", [this](Stopwatch& watch) {
        std::vector<SceneObject*> roots;
        for (const Ref<SceneObject>& target : targets)
            if (target) roots.push_back(target);
        FileByteStream file({MeasuringFile(), FileMode::Create});
        SerializerOutput output(2048, &file);
        ShareFolder::Serializers().SerializationTree().WriteObjects(*assets, output, roots);
        output.Flush();
        file.file.Close();
        Log::Info("Serialized in:" + std::to_string(watch.Milliseconds()));
    });
}

void SerializeSceneObjectTest::Deserialize() {
    Press("Deserialize", [this](Stopwatch& watch) {
        if (!Files::FileExists(MeasuringFile())) return Log::Error("Nothing to load!", this);
        engine::AssetMemory::UnloadUnused();
        assets->CleanCacheData();
        FileByteStream file({MeasuringFile(), FileMode::Read});
        SerializerInput input(2048, &file);
        AtlassBuilder atlas(1024, 1024);
        AtExit release([] { SpriteProvider::AtlassBuilder = nullptr; });
        SpriteProvider::AtlassBuilder = &atlas;
        ShareFolder::Serializers().DeserializationTree().LoadObjects(*assets, input, nullptr);
        atlas.Complete();
        Log::Info("Deserialized in:" + std::to_string(watch.Milliseconds()));
    });
}

void SerializeSceneObjectTest::DeleteSaveFile() {
    Press("Delete save file", [](Stopwatch&) { Files::DeleteFile(MeasuringFile()); });
}

void SerializeSceneObjectTest::Describe(TypeBuilder<SerializeSceneObjectTest>& type) {
    type.Name("Game", "SerializeSceneObjectTest");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("targets", &SerializeSceneObjectTest::targets);
    type.Field("container", &SerializeSceneObjectTest::container);
    type.Field("deleteButton", &SerializeSceneObjectTest::deleteButton);
    type.Method("Serialize", &SerializeSceneObjectTest::Serialize);
    type.Method("Deserialize", &SerializeSceneObjectTest::Deserialize);
    type.Method("DeleteSaveFile", &SerializeSceneObjectTest::DeleteSaveFile);
}
template struct Registered<SerializeSceneObjectTest>;
