#include "game/saving/folder/ShareFolder.h"
#include <algorithm>
#include <thread>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/scene/SceneObject.h"
#include "game/saving/ZDSaveManager.h"
#include "game/saving/folder/AtExit.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/FileInterfaceExtensions.h"
#include "game/serialization/files/FileInterfaceSandbox.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

using engine::Files::Join;

ShareFolder::ShareFolder(std::string shareFolder, std::string gameName)
    : directory(std::move(shareFolder)), game(std::move(gameName)), myGameDirectory(Join(directory, game)),
      sharedContentPath(Join(directory, "SharedObjects")), restorePath(Join(myGameDirectory, RestoreName)),
      myGameSharableList(Join(myGameDirectory, ListName)),
      othersGameSharableList(Join(myGameDirectory, "ImportedSharedSceneObjectsList.json")),
      assets(Join(directory, "assetsData.assets"), Join(directory, "assetsData.lock")) {}

void ShareFolder::CreateDirectories() {
    for (const std::string& folder : {myGameDirectory, sharedContentPath, restorePath})
        if (!Files().DirectoryExists(folder)) Files().CreateDirectory(folder);
}

IFileInterface& ShareFolder::Files() {
    if (openSandbox) return *openSandbox;
    if (!AppFileInterface::FileInterface()) throw FileError("There is no file interface");
    return *AppFileInterface::FileInterface();
}

SharingSerializationHelper& ShareFolder::Serializers() {
    static auto& _serializationHelper = *new SharingSerializationHelper;  // outlives the last scene's save
    return _serializationHelper;
}

ShareFolder::Lock::Lock(ShareFolder& folder) {
    if (folder.assets.IsLocked()) return;
    for (int tries = 0; !folder.assets.TryLockDatabaseFile(); ++tries) {
        if (tries == 0) Log::Info("Waiting for another game to unlock " + folder.directory);
        std::this_thread::sleep_for(std::chrono::milliseconds(15));
    }
    try {
        FileInterfaceSandbox::FinishInterrupted(Files());
    } catch (...) {
        folder.assets.UnlockDatabaseFile();
        throw;
    }
    taken = &folder.assets;
}

ShareFolder::Lock::~Lock() {
    if (taken) Log::Try([&] { taken->UnlockDatabaseFile(); });
}

void ShareFolder::Transaction(const std::function<void()>& write) {
    if (openSandbox) return write();
    Lock lock(*this);
    Log::Try([&] { assets.AddNew(); });
    FileInterfaceSandbox sandbox(AppFileInterface::FileInterface());
    sandbox.CreateDirectories();

    AtExit leave([] { openSandbox = nullptr; });
    openSandbox = &sandbox;
    write();
    sandbox.Finish([this](const std::string& path) { return CommitRank(path); });
}

// This game holds an object before any other one gives it up.
int ShareFolder::CommitRank(const std::string& path) const {
    if (path == myGameSharableList) return 2;
    if (path.starts_with(myGameDirectory + "/") || path.ends_with(".roominfo")) return 0;
    return path.starts_with(Join(sharedContentPath, game + ".objects")) ? 1 : 3;
}

std::vector<std::string> ShareFolder::World() const {
    std::vector<std::string> files = Files().GetFiles(directory, "", SearchOption::AllDirectories);
    std::erase_if(files, [this](const std::string& file) {
        const std::string path = file.substr(directory.size());
        return path.ends_with(ZDSaveManager::FILENAME) || path.ends_with(".lock") || path.ends_with(".assets") ||
               path.ends_with(".mgi") || path.find("zqv_") != path.npos;
    });
    return files;
}

void ShareFolder::PutAside(const std::vector<std::string>& paths) {
    if (std::ranges::none_of(paths, [](const auto& path) { return path.ends_with(".roominfo"); })) return;
    const std::string aside = directory + "-before-reset";
    if (Files().DirectoryExists(aside))
        for (const std::string& old : Files().GetFiles(aside, "", SearchOption::AllDirectories))
            Files().DeleteFile(old);
    Copy(paths, directory, aside);
    Log::Info("What is removed was copied to " + aside);
}

void ShareFolder::Copy(const std::vector<std::string>& paths, const std::string& from, const std::string& to) {
    for (const std::string& path : paths) {
        const std::string copy = to + path.substr(from.size());
        const std::optional<Bytes> bytes = FileInterfaceExtensions::TryReadAllBytes(Files(), path);
        if (!bytes) continue;
        Files().CreateDirectory(copy.substr(0, copy.rfind('/')));
        Files().ReplaceFile(copy, *bytes);
    }
}

void ShareFolder::Write(const std::string& path, const std::function<void(SerializerOutput&)>& write) {
    MemoryStream content(std::move(_reusableBytes));
    content.bytes.clear();
    AtExit release([&] {
        _reusableBytes = std::move(content.bytes);
        _reusableOutput.Clear();
        _reusableOutput.SetStream(nullptr);
    });
    _reusableOutput.SetStream(&content);
    write(_reusableOutput);
    _reusableOutput.Flush();
    Files().ReplaceFile(path, content.bytes);
}

std::exception_ptr ShareFolder::TryRead(Bytes bytes, const std::function<void(SerializerInput&)>& read) {
    MemoryStream content(std::move(bytes));
    AtExit release([&] { _reusableInput.SetStream(nullptr); });
    _reusableInput.SetStream(&content);
    try {
        read(_reusableInput);
        return nullptr;
    } catch (const FileError&) {
        throw;
    } catch (const std::exception&) {
        return std::current_exception();
    }
}

bool ShareFolder::Read(const std::string& path, const std::function<void(SerializerInput&)>& read) {
    std::optional<Bytes> bytes = FileInterfaceExtensions::TryReadAllBytes(Files(), path);
    if (!bytes) return false;
    std::exception_ptr damage = TryRead(std::move(*bytes), read);
    if (damage) FileInterfaceExtensions::SetAside(Files(), path, TextOf(damage));
    return !damage;
}

bool ShareFolder::WasSaved(const std::string& path) {
    if (Files().FileExists(path)) return true;
    if (!builtRooms.AreUnchanged()) return false;  // an update may have brought it
    Log::Error(path + " is missing");
    return true;
}

void ShareFolder::WriteObject(SerializerOutput& output, SceneObject& root) {
    if (!assets.AreAllAdded()) throw FileError("There is no room for the assets that " + root.name + " may refer to");
    SceneObject* roots[] = {&root};
    Serializers().SerializationTree().WriteObjects(assets, output, roots);
}

Ref<SceneObject> ShareFolder::ReadObject(SerializerInput& input) {
    DeserializationTree::Roots roots = Serializers().DeserializationTree().ReadObjects(assets, input);
    if (roots.size() == 1 && roots.front()) {
        numbers.Renew(*roots.front());
        return roots.front();
    }
    for (const Ref<SceneObject>& root : roots) DestroyNow(root);
    throw std::runtime_error("It does not hold one object");
}
