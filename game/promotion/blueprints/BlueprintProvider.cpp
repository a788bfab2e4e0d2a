#include "game/promotion/blueprints/BlueprintProvider.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tasks/OnWorker.h"
#include "game/promotion/blueprints/AssetBundle.h"
#include "game/promotion/client/FileClientExtensions.h"

const EntryData& BlueprintProvider::GetData(const std::string& platform) const {
    auto entry = std::ranges::find(_platformSetup, platform, &PlatformEntryData::Platform);
    return entry != _platformSetup.end() ? *entry : _fallbackSetup;
}

Task<Ref<SceneObject>> BlueprintProvider::LoadBlueprintAsync(Ref<IFileClient> fileClient,
                                                             CancelToken cancellationToken) {
    if (!_task || _task->IsCancelled() || (_task->IsDone() && !_task->IsFaulted() && !_task->Result())) {
        source = std::make_shared<Source>();
        _task = Load(fileClient, source, cancellationToken);
    }
    return *_task;
}

// A running load holds its source, and the bundle unloads itself with the last hold.
void BlueprintProvider::Unload() {
    _task.reset();
    source.reset();
}

Task<Ref<SceneObject>> BlueprintProvider::Load(Ref<IFileClient> fileClient, std::shared_ptr<Source> into,
                                               CancelToken token) {
    Ref<SceneObject> blueprint = co_await LoadFromBundle(fileClient, into, token);
    if (blueprint) co_return blueprint;
    co_await NextFrame(token);  // a view is never built inside the call that asks for it
    if (token.IsCancelled()) throw Cancelled();
    const std::string& key = GetData(Device::Current().platform).ResourcesKey;
    blueprint = Assets::Load<SceneObject>(key);
    if (!blueprint) Log::Error("Could not load " + key + " from resources!");
    co_return blueprint;
}

GetFileParameters BlueprintProvider::BundleRequest() const {
    GetFileParameters parameters(GetData(Device::Current().platform).BundleFileKey);
    if (_decompressBundle) parameters.Preprocess = Decompress;
    return parameters;
}

Task<Ref<SceneObject>> BlueprintProvider::LoadFromBundle(Ref<IFileClient> fileClient, std::shared_ptr<Source> into,
                                                         CancelToken token) {
    if (!fileClient) throw std::invalid_argument("fileClient");
    const EntryData data = GetData(Device::Current().platform);
    if (data.BundleFileKey.empty()) co_return nullptr;
    std::shared_ptr<AssetBundle> bundle;
    try {
        into->location = co_await FileClientExtensions::FetchAsync(fileClient, BundleRequest(), token);
        if (into->location.empty()) co_return nullptr;
        if (!fileClient) throw Cancelled();  // its scene has ended
        bundle = co_await FileClientExtensions::LoadBundleFromKeyAsync(fileClient, data.BundleFileKey, token);
    } catch (const InternetNotReachableException&) {
    }
    if (!bundle) co_return nullptr;
    try {
        if (Ref<SceneObject> blueprint = bundle->LoadBlueprint(data.NameInBundle)) {
            into->_bundle = bundle;
            co_return blueprint;
        }
        Log::Error("Could not find object " + data.NameInBundle +
                   " in bundle! Make sure the generic type is a root one and the object name is correct!");
    } catch (const std::exception& error) {
        Log::Error("Could not load " + data.NameInBundle + " from the bundle " + bundle->name + ": " + error.what());
        if (fileClient) fileClient->ReportDamaged(data.BundleFileKey);
    }
    co_return nullptr;
}

Task<bool> BlueprintProvider::FetchRequiredDependenciesAsync(Ref<IFileClient> fileClient,
                                                             CancelToken cancellationToken) {
    GetFileParameters request = BundleRequest();
    if (request.Key.empty()) co_return false;
    std::string path = co_await FileClientExtensions::FetchAsync(fileClient, request, cancellationToken);
    co_return !path.empty();
}

Task<std::string> BlueprintProvider::Decompress(std::string file, CancelToken cancellationToken) {
    std::string output = file + "-decompressed";
    std::function<void()> checkSize = [file] { AssetBundle::Open(file); };
    try {
        co_await OnWorker(checkSize);
        co_await ResourceBundle::RecompressAsync(file, output);
    } catch (const std::runtime_error&) {
        Log::Error("Failed to decompress " + file);
        output = file;
    }
    if (cancellationToken.IsCancelled()) {
        if (output != file) Files::DeleteFile(output);
        throw Cancelled();
    }
    co_return output;
}

void EntryData::Describe(TypeBuilder<EntryData>& type) {
    type.Name("Game", "CrossPromo.EntryData");
    type.Field("BundleFileKey", &EntryData::BundleFileKey);
    type.Field("NameInBundle", &EntryData::NameInBundle);
    type.Field("ResourcesKey", &EntryData::ResourcesKey);
}
template struct Registered<EntryData>;

void PlatformEntryData::Describe(TypeBuilder<PlatformEntryData>& type) {
    type.Name("Game", "CrossPromo.PlatformEntryData");
    type.Base<EntryData>();
    type.Field("Platform", &PlatformEntryData::Platform);
}
template struct Registered<PlatformEntryData>;

void BlueprintProvider::Describe(TypeBuilder<BlueprintProvider>& type) {
    type.Name("Game", "CrossPromo.BlueprintProvider");
    type.Base<Asset>();
    type.Field("_platformSetup", &BlueprintProvider::_platformSetup);
    type.Field("_fallbackSetup", &BlueprintProvider::_fallbackSetup);
    type.Field("_decompressBundle", &BlueprintProvider::_decompressBundle);
}
template struct Registered<BlueprintProvider>;
