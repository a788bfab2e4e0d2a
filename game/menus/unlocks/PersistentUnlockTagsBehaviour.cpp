#include "game/menus/unlocks/PersistentUnlockTagsBehaviour.h"
#include <cstring>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/StartUp.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/menus/unlocks/ObjectUniqueTag.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"

static_assert(std::endian::native == std::endian::little, "an expiry is stored as it lies in memory");

static const bool isUnlockStoreMade = StartUp::BeforeFirstScene(0, PersistentUnlockTagsBehaviour::AutoInitialize);

void PersistentUnlockTagsBehaviour::AutoInitialize() {
    if (_instance) return;
    SceneObject& holder = SceneObject::Create("PersistentUnlockTagsBehaviour");
    Scenes::Preserve(holder);
    _instance = &holder.Add<PersistentUnlockTagsBehaviour>();
}

// Before the first frame, so that no lock of the first scene starts closed and then springs open with its show.
void PersistentUnlockTagsBehaviour::Wake() {
    using Self = PersistentUnlockTagsBehaviour;
    _localFileInterface = std::make_shared<SimpleFileInterface>(Files::Persistent());
    ObjectUniqueTag::Database().ObjectAdded.Add(this, &Self::TagLoaded);
    ObjectUniqueTag::Database().ObjectRemoved.Add(this, &Self::TagUnloaded);
    AppFileInterface::FileInterfaceChanged.Add(this, &Self::ChangedFileInterface);
    CheckAllLoadedObjects();
    ZDSharing::Instance().onAfterLoad.Add(this, &Self::CheckAllLoadedObjects);
}

void PersistentUnlockTagsBehaviour::Unlock(ObjectUniqueTag& tag, std::optional<int64_t> duration) {
    tag.SetIsUnlocked(true);
    if (!tag.ValidGuid()) return Log::Error("Invalid guid for " + tag.Text() + "!", &tag);
    if (_permUnlocked.contains(tag.GUID())) return;
    Expiry expiry = duration ? Expiry(Date::Now() + *duration) : std::nullopt;
    Remember(tag.GUID(), expiry);
    FileInterfaceWrite(tag.GUID(), expiry);
}

void PersistentUnlockTagsBehaviour::Lock(ObjectUniqueTag& tag) {
    tag.SetIsUnlocked(false);
    if (!tag.ValidGuid()) return Log::Error("Invalid guid for " + tag.Text() + "!", &tag);
    Forget(tag.GUID());
    FileInterfaceDelete(tag.GUID());
}

void PersistentUnlockTagsBehaviour::Remember(const std::string& guid, Expiry expiry) {
    Forget(guid);
    if (expiry) _tempUnlocked[guid] = *expiry;
    else _permUnlocked.insert(guid);
}

void PersistentUnlockTagsBehaviour::Forget(const std::string& guid) {
    _tempUnlocked.erase(guid);
    _permUnlocked.erase(guid);
}

// ---- the files

SmallFiles PersistentUnlockTagsBehaviour::SharedFiles() const {
    return {AppFileInterface::FileInterface().get(), StoreDirectoryName};
}

SmallFiles PersistentUnlockTagsBehaviour::LocalFiles() const { return {_localFileInterface.get(), StoreDirectoryName}; }

bool PersistentUnlockTagsBehaviour::CheckFileInterfaceFiles(const std::string& guid, Expiry& expiry) const {
    auto parse = [&](const Bytes& content) {
        int64_t binary;
        if (content.size() < sizeof binary) return content.empty();
        std::memcpy(&binary, content.data(), sizeof binary);
        expiry = Date::FromBinary(binary);
        return true;
    };
    return SharedFiles().Read(guid, parse) || LocalFiles().Read(guid, parse);
}

void PersistentUnlockTagsBehaviour::FileInterfaceWrite(const std::string& guid, Expiry expiry) const {
    int64_t binary = expiry ? expiry->ToBinary() : 0;
    auto content = std::as_bytes(std::span(&binary, expiry ? 1 : 0));
    SharedFiles().Write(guid, content);
    LocalFiles().Write(guid, content);
}

void PersistentUnlockTagsBehaviour::FileInterfaceDelete(const std::string& guid) const {
    SharedFiles().Delete(guid);
    LocalFiles().Delete(guid);
}

void PersistentUnlockTagsBehaviour::ChangedFileInterface(IFileInterface* files) {
    if (!files) return;
    CheckAllLoadedObjects();
    CopyUnlockTagfToCoreApp(*files);
}

void PersistentUnlockTagsBehaviour::CopyUnlockTagfToCoreApp(IFileInterface& files) const {
    if (files.IsHubService()) LocalFiles().CopyMissingTo({&files, StoreDirectoryName});
}

// ---- the tags in memory

// An expiry that has passed is not looked at here: the next check closes the tag.
void PersistentUnlockTagsBehaviour::TagLoaded(ObjectUniqueTag* tag) {
    if (!tag->ValidGuid()) return Log::Error("Tag " + tag->Text() + " have invalid guid!", tag);
    if (tag->IsUnlocked()) return;
    const std::string& guid = tag->GUID();
    if (!_permUnlocked.contains(guid) && !_tempUnlocked.contains(guid)) {
        Expiry expiry;
        if (!CheckFileInterfaceFiles(guid, expiry)) return;
        Remember(guid, expiry);
    }
    tag->SetIsUnlocked(true);
}

void PersistentUnlockTagsBehaviour::TagUnloaded(ObjectUniqueTag* tag) { Forget(tag->GUID()); }

void PersistentUnlockTagsBehaviour::CheckAllLoadedObjects() {
    for (const auto& tag : ObjectUniqueTag::Database().GetObjects()) TagLoaded(tag);
}

void PersistentUnlockTagsBehaviour::Update() {
    _checkTimer -= Clock::FrameTime;
    if (_checkTimer > 0) return;
    _checkTimer = CheckDelay;
    CheckOldTags();
}

void PersistentUnlockTagsBehaviour::CheckOldTags() {
    Date now = Date::Now();
    for (const auto& [guid, remembered] : std::map(_tempUnlocked)) {
        if (remembered > now) continue;
        // Another game on the device may have opened it for longer meanwhile.
        if (Expiry stored; CheckFileInterfaceFiles(guid, stored) && (!stored || *stored > now)) {
            Remember(guid, stored);
            FileInterfaceWrite(guid, stored);
            continue;
        }
        FileInterfaceDelete(guid);
        Forget(guid);
        int found = 0;
        for (const auto& tag : ObjectUniqueTag::Database().GetObjects()) {
            if (tag->GUID() != guid) continue;
            if (++found > 1) Log::Error("Tag " + tag->Text() + " has the guid of another tag!", tag);
            tag->SetIsUnlocked(false);
        }
    }
}

void PersistentUnlockTagsBehaviour::Describe(TypeBuilder<PersistentUnlockTagsBehaviour>& type) {
    type.Name("Game", "PersistentUnlockTagsBehaviour");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<PersistentUnlockTagsBehaviour>;
