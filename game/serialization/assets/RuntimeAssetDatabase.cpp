#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include <algorithm>
#include <stdexcept>
#include <unordered_set>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentBuilder.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonError.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/serialization/assets/AssetEncoders.h"
#include "game/serialization/assets/TravellersAhead.h"
#include "game/serialization/field/SerializerOutput.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/FileInterfaceExtensions.h"

static constexpr const char* CopyEnding = ".new.part";

/// "Doll" or "Doll/Body/Head"; null when it is not there.
static SceneObject* LoadBlueprintPart(std::string_view path) {
    size_t slash = path.find('/');
    SceneObject* root = engine::Assets::Load<SceneObject>(path.substr(0, slash));
    return root && slash != path.npos ? engine::FindBelow(*root, path.substr(slash + 1)) : root;
}

RuntimeAssetDatabase::RuntimeAssetDatabase(std::string databaseFile, std::string lockFile)
    : _databaseFile(std::move(databaseFile)), _lockFile(std::move(lockFile)), _numbersFile(_databaseFile + ".numbers") {
}

RuntimeAssetDatabase::~RuntimeAssetDatabase() = default;

/// One that cannot be opened makes room for a new one.
template <class F> static auto OpenOrReplace(const std::string& path, F open) {
    try {
        return open();
    } catch (const UnreadableFile& reason) {
        FileInterfaceExtensions::SetAside(*AppFileInterface::FileInterface(), path, reason.what());
    }
    return open();
}

bool RuntimeAssetDatabase::TryLockDatabaseFile() {
    if (IsLocked()) {
        Log::Info("Database already locked!");
        return true;
    }
    IFileInterface* files = AppFileInterface::FileInterface().get();
    if (!files) throw FileError("There is no file interface");
    auto holder = OpenOrReplace(_lockFile, [&] { return files->CreateLockFile(_lockFile); });
    try {
        holder->Lock();
    } catch (const LockBusy&) {
        return false;
    }
    _dataStream.emplace(
        OpenOrReplace(_databaseFile, [&] { return FileInterfaceExtensions::OpenOrCreateFile(*files, _databaseFile); }));
    _fileLock = std::move(holder);
    Log::Info("Locked database file!");
    return true;
}

void RuntimeAssetDatabase::UnlockDatabaseFile() {
    if (!IsLocked()) return;
    auto holder = std::move(_fileLock);  // lets go after the file is closed, whatever that says
    FileStream file = std::move(_dataStream->file);
    _dataStream.reset();
    file.Close();
}

/// Nothing where no whole entry begins.
std::optional<RuntimeAssetDatabase::AssetMetadata> RuntimeAssetDatabase::ReadHeader(SerializerInput& input) {
    if (input.Left() < 5) return std::nullopt;
    AssetMetadata entry{static_cast<AssetKind>(input.ReadByte()), input.ReadInt(), 0, 0};
    if (entry.AssetHashCode == 0)
        return std::nullopt;  // zeros, where the power went before the entry had reached the disk
    if (entry.TypeId != AssetKind::HeaderOnly) {
        if (input.Left() < 4) return std::nullopt;
        entry.DataSize = input.ReadInt();
        if (entry.DataSize < 0 || entry.DataSize > input.Left()) return std::nullopt;
    }
    entry.StreamPosition = input.StreamPosition();
    return entry;
}

void RuntimeAssetDatabase::LoadChanges() {
    const std::vector<AssetMetadata> noted = ReadNumbers();
    const int64_t length = _dataStream->Length();
    if (length < 4 && noted.empty()) return DeleteExistingDataAndReset();
    _dataStream->SetPosition(0);
    SerializerInput input(8192, &*_dataStream);
    const int32_t count = length < 4 ? 0 : input.ReadInt();

    std::vector<AssetMetadata> found;
    _dataEnd = 4;
    size_t lost = 0;
    for (AssetMetadata entry : noted) {
        std::optional<AssetMetadata> there;
        if (_dataEnd < length) {
            input.SetPosition({_dataEnd, length});
            there = ReadHeader(input);
        }
        entry.isMissing = !there || there->TypeId != entry.TypeId || there->AssetHashCode != entry.AssetHashCode ||
                          there->DataSize != entry.DataSize;
        lost += entry.isMissing;
        entry.StreamPosition = _dataEnd + (entry.TypeId == AssetKind::HeaderOnly ? 5 : 9);
        _dataEnd = entry.StreamPosition + entry.DataSize;
        found.push_back(entry);
    }
    // Behind the noted entries lies what a game wrote that was killed before it could note it. What is whole is as good
    // as any other, and the next entry overwrites the rest.
    if (lost == 0 && _dataEnd < length) {
        input.SetPosition({_dataEnd, length});
        while (std::optional<AssetMetadata> entry = ReadHeader(input)) {
            input.Skip(entry->DataSize);
            found.push_back(*entry);
            _dataEnd = input.StreamPosition();
        }
    }
    if (noted.empty() && static_cast<int64_t>(found.size()) < count) {  // nobody knows which numbers were lost
        IFileInterface& files = *AppFileInterface::FileInterface();
        FileInterfaceExtensions::SetAside(files, _databaseFile, "it ends too early, and has no notes");
        _dataStream.emplace(files.CreateFile(_databaseFile));
        throw std::runtime_error("The shared asset database is damaged");
    }
    if (lost > 0)
        Log::Error("The shared asset database is damaged: " + std::to_string(lost) + " of " +
                   std::to_string(found.size()) + " assets are made again");

    const size_t both = std::min(_metadata.size(), found.size());
    bool isSameFile = _stored <= found.size();
    for (size_t i = 0; i < both && isSameFile; ++i) isSameFile = _metadata[i].AssetHashCode == found[i].AssetHashCode;
    for (size_t i = 0; i < both && isSameFile; ++i) {
        found[i].LoadedInstanceID = _metadata[i].LoadedInstanceID;
        found[i].local = _metadata[i].local;
    }
    if (!isSameFile) {  // another game has begun anew, or given the numbers to others that the disk had no room for
        _instanceToIdentifier.clear();
        _localNumbers.clear();
    }
    std::swap(_metadata, found);
    _stored = _metadata.size();
    if (lost == 0 && count != static_cast<int32_t>(_stored)) Log::Try([&] { WriteCounters(_stored); });
    if (noted.size() != _stored) WriteNumbers();
    if (isSameFile) _metadata.insert(_metadata.end(), found.begin() + static_cast<ptrdiff_t>(both), found.end());
}

// The notes repeat the headers of all entries. With them the file can be made again, and saves go on naming the right
// pictures. They begin with a checksum, because a wrong note would be worse than none.

std::vector<RuntimeAssetDatabase::AssetMetadata> RuntimeAssetDatabase::ReadNumbers() const {
    std::optional<Bytes> bytes =
        FileInterfaceExtensions::TryReadAllBytes(*AppFileInterface::FileInterface(), _numbersFile);
    std::vector<AssetMetadata> noted;
    if (!bytes) return noted;
    MemoryStream content(std::move(*bytes));
    SerializerInput input(8192, &content);
    if (input.Left() < 8 ||
        input.ReadUInt64() != FileInterfaceExtensions::Checksum(std::span(content.bytes).subspan(8))) {
        Log::Error(_numbersFile + " is damaged and is made again");
        return noted;
    }
    while (input.Left() >= 9) {
        auto kind = static_cast<AssetKind>(input.ReadByte());
        int32_t hash = input.ReadInt(), size = input.ReadInt();
        noted.push_back({kind, hash, size, 0});
    }
    return noted;
}

void RuntimeAssetDatabase::WriteNumbers() const {
    MemoryStream content;
    SerializerOutput output(8192, &content);
    for (const AssetMetadata& entry : _metadata) {
        output.WriteByte(static_cast<uint8_t>(entry.TypeId));
        output.WriteInt(entry.AssetHashCode);
        output.WriteInt(entry.DataSize);
    }
    output.Flush();
    const uint64_t sum = FileInterfaceExtensions::Checksum(content.bytes);
    const auto sumBytes = std::as_bytes(std::span(&sum, 1));
    content.bytes.insert(content.bytes.begin(), sumBytes.begin(), sumBytes.end());
    Log::Try([&] {  // not by `ReplaceFile`, which refuses the database of a measurement: it is no shared file
        IFileInterface& files = *AppFileInterface::FileInterface();
        FileStream file = files.CreateFile(_numbersFile + ".part");
        file.Write(content.bytes);
        file.Flush();
        file.Close();
        files.MoveFile(_numbersFile + ".part", _numbersFile);
    });
}

std::unordered_map<int32_t, int32_t> RuntimeAssetDatabase::NumbersByHash() const {
    std::unordered_map<int32_t, int32_t> numbers;
    for (size_t i = 0; i < _metadata.size(); ++i) numbers[_metadata[i].AssetHashCode] = static_cast<int32_t>(i) + 1;
    return numbers;
}

void RuntimeAssetDatabase::LoadContainerDatas(const ResourcesContainer& container) {
    auto known = NumbersByHash();
    ResetLocalContainerDatas();
    _localAssets = container.Entries;
    for (const ContainerEntry& entry : _localAssets) {
        if (entry.Hash == 0) throw std::invalid_argument("The asset " + entry.Asset + " has no hash");
        auto place = known.find(entry.Hash);
        if (place == known.end()) _metadata.push_back({AssetKind::HeaderOnly, entry.Hash, 0, 0, 0, nullptr, true});
        int32_t identifier = place != known.end() ? place->second : static_cast<int32_t>(_metadata.size());
        _metadata[static_cast<size_t>(identifier) - 1].local = &entry;
        _localNumbers.emplace(entry.Asset, std::pair(entry.Type, identifier));
    }
    Log::Try([&] { RecallFormerAssets(); });  // a full disk is no reason to give up the saves
    try {
        WriteMissing();
    } catch (const FileError& error) {
        Log::Error(std::string("Assets cannot be written, and are made again later: ") + error.what());
    }
}

void RuntimeAssetDatabase::AddNew() {
    if (_stored == _metadata.size()) return;
    LoadChanges();
    if (!HaveNumbersChanged()) WriteMissing();
}

/// After a failure all is as before.
void RuntimeAssetDatabase::WriteMissing() {
    const std::vector<AssetMetadata> before = _metadata;
    const int64_t end = _dataEnd;
    try {
        MakeMissing();
        _stored = _metadata.size();
    } catch (const FileError&) {
        IFileInterface& files = *AppFileInterface::FileInterface();
        files.DeleteFile(_databaseFile + CopyEnding);
        _dataStream.emplace(files.OpenFile(_databaseFile));
        _metadata = before;
        _dataEnd = end;
        if (_dataStream->Length() > end) _dataStream->file.SetLength(end);  // a save may need that room
        throw;
    }
}

/// Behind the stored entries there is nothing yet. If some of those are missing, all are written into a new file, which
/// then takes the place of the damaged one.
void RuntimeAssetDatabase::MakeMissing() {
    const auto isMissing = [](const AssetMetadata& entry) { return entry.isMissing; };
    if (std::ranges::none_of(_metadata, isMissing)) return;
    IFileInterface& files = *AppFileInterface::FileInterface();
    const std::string copy = _databaseFile + CopyEnding;
    std::optional<FileByteStream> damaged;
    if (std::any_of(_metadata.begin(), _metadata.begin() + static_cast<ptrdiff_t>(_stored), isMissing)) {
        FileStream file = files.CreateFile(copy);
        damaged = std::move(_dataStream);
        _dataStream.emplace(std::move(file));
        _dataEnd = 4;
    }

    TravellersAhead ahead;
    for (const AssetMetadata& entry : _metadata)
        if (entry.isMissing && entry.local) ahead.Add(*entry.local);
    ahead.Begin();
    Encoded content;
    for (AssetMetadata& entry : _metadata) {
        if (entry.isMissing) {
            content.kind = AssetKind::HeaderOnly;
            content.bytes.clear();
            if (entry.local) Encode(*entry.local, ahead, content);
        } else if (damaged) {
            content.kind = entry.TypeId;
            content.bytes.resize(static_cast<size_t>(entry.DataSize));
            damaged->SetPosition(entry.StreamPosition);
            SerializerInput(8192, &*damaged).ReadBytes(content.bytes.data(), content.bytes.size());
        } else continue;
        Append(entry, content);
    }
    _dataStream->file.Flush();  // on the disk before they are counted, and before any save that names them
    WriteCounters(_metadata.size());
    if (damaged) {
        files.MoveFile(copy, _databaseFile);
        _dataStream.emplace(files.OpenFile(_databaseFile));
    }
    WriteNumbers();
}

/// An asset that was edited has a new hash and so a new number, but what was saved before still means it. A file
/// of the game's own keeps all hashes that its assets ever had.
void RuntimeAssetDatabase::RecallFormerAssets() {
    const std::string file = Files::Join(Files::Persistent(), "KnownAssets.json");
    std::vector<ContainerEntry> former;
    if (Files::FileExists(file)) {
        const auto setAside = [&](const std::exception& reason) {
            Log::Error(file + ": " + reason.what());
            Files::SetAside(file);
        };
        try {
            former = engine::Json::Read<std::vector<ContainerEntry>>(Files::ReadText(file));
        } catch (const engine::JsonError& error) {
            setAside(error);
        } catch (const UnreadableFile& error) {
            setAside(error);
        }
    }
    std::unordered_map<std::string, const ContainerEntry*> now;
    std::unordered_set<int32_t> hashes;
    for (const ContainerEntry& entry : former) hashes.insert(entry.Hash);
    size_t count = former.size();
    for (const ContainerEntry& entry : _localAssets) {
        now[entry.Type + "/" + entry.Asset] = &entry;
        if (hashes.insert(entry.Hash).second) former.push_back(entry);
    }
    auto known = NumbersByHash();
    for (const ContainerEntry& entry : former) {
        auto number = known.find(entry.Hash);
        auto current = now.find(entry.Type + "/" + entry.Asset);
        if (number == known.end() || current == now.end()) continue;
        AssetMetadata& meant = *Find(number->second);
        if (!meant.local) meant.local = current->second;
    }
    if (former.size() != count) Files::Replace(file, engine::Json::Write(former));
}

void RuntimeAssetDatabase::Encode(const ContainerEntry& entry, TravellersAhead& ahead, Encoded& result) {
    MemoryStream content(std::move(result.bytes));
    SerializerOutput output(8192, &content);
    const Type* type = entry.Travels ? Type::Find(entry.Type) : nullptr;
    Object* asset = type ? engine::Assets::Load(entry.Asset, *type) : nullptr;
    bool isPartOfPage = !asset && type == &TypeOf<Texture>();
    if (isPartOfPage) asset = ahead.CutOut(engine::Assets::Load<Sprite>(entry.Asset));
    if (Texture* texture = As<Texture>(asset); texture && TextureEncoder::CanSerialize(*texture)) {
        result.kind = AssetKind::Texture;
        TextureEncoder::Serialize(*texture, output);
    } else if (AudioClip* clip = As<AudioClip>(asset); clip && AudioClipEncoder::CanSerialize(*clip)) {
        result.kind = AssetKind::AudioClip;
        AudioClipEncoder::Serialize(*clip, output);
    }
    output.Flush();
    if (isPartOfPage) DestroyNow(asset);
    result.bytes = std::move(content.bytes);
}

/// The header goes first and says how much follows, so that an entry cut short is noticed.
void RuntimeAssetDatabase::Append(AssetMetadata& entry, const Encoded& content) {
    _dataStream->file.SetLength(_dataEnd);
    _dataStream->SetPosition(_dataEnd);
    SerializerOutput output(8192, &*_dataStream);
    entry.TypeId = content.kind;
    entry.DataSize = static_cast<int32_t>(content.bytes.size());
    output.WriteByte(static_cast<uint8_t>(entry.TypeId));
    output.WriteInt(entry.AssetHashCode);
    if (entry.TypeId != AssetKind::HeaderOnly) output.WriteInt(entry.DataSize);
    entry.StreamPosition = output.StreamPosition();
    output.WriteBytes(content.bytes.data(), content.bytes.size());
    output.Flush();
    _dataEnd = output.StreamPosition();
    entry.isMissing = false;
}

void RuntimeAssetDatabase::WriteCounters(size_t entriesInFile) {
    auto count = static_cast<int32_t>(entriesInFile);
    _dataStream->SetPosition(0);
    _dataStream->Write(std::as_bytes(std::span(&count, 1)));
}

void RuntimeAssetDatabase::DeleteExistingDataAndReset() {
    if (!IsLocked()) return Log::Error("Could not DeleteExistingDataAndReset because not locked!");
    _dataStream->file.SetLength(0);
    _metadata.clear();
    _stored = 0;
    _instanceToIdentifier.clear();
    ResetLocalContainerDatas();
    _dataEnd = 4;
    WriteCounters(_metadata.size());
}

void RuntimeAssetDatabase::MakeRoom() {
    LoadChanges();
    if (ReadNumbers().size() != _stored) return;  // without its notes nothing can be made again
    const auto own = std::find_if(_metadata.rbegin(), _metadata.rend(), [](const AssetMetadata& entry) {
                         return !entry.local && entry.TypeId != AssetKind::HeaderOnly;
                     }).base();
    _dataEnd = own == _metadata.begin() ? 4 : std::prev(own)->StreamPosition + std::prev(own)->DataSize;
    std::for_each(own, _metadata.end(), [](AssetMetadata& entry) { entry.isMissing = true; });
    _dataStream->file.SetLength(_dataEnd);
    WriteCounters(static_cast<size_t>(own - _metadata.begin()));  // a reset takes the notes away
}

void RuntimeAssetDatabase::ResetLocalContainerDatas() {
    _localNumbers.clear();
    for (AssetMetadata& entry : _metadata) entry.local = nullptr;
    _localAssets.clear();
}

size_t RuntimeAssetDatabase::Fingerprint() const {
    size_t result = 0;
    for (size_t i = 0; i < _metadata.size(); ++i)
        if (const AssetMetadata& entry = _metadata[i]; entry.local && entry.local->Hash == entry.AssetHashCode)
            result = result * 31 + i * static_cast<uint32_t>(entry.AssetHashCode);
    return result;
}

void RuntimeAssetDatabase::CleanCacheData() {
    std::erase_if(_instanceToIdentifier, [](const auto& cached) { return !Object::Find(cached.first); });
}

int32_t RuntimeAssetDatabase::GetUniqueIdForAsset(const Object& asset) const {
    auto cached = _instanceToIdentifier.find(asset.Id());
    if (cached != _instanceToIdentifier.end()) return cached->second;
    const std::string* name = engine::Assets::NameOf(asset.Id());
    if (!name) {
        auto* part = dynamic_cast<const SceneObject*>(&asset);
        return part ? NumberInBlueprint(*part) : 0;
    }
    int32_t identifier = LocalNumber(TypeOf(asset), *name);
    return identifier ? identifier : LocalNumber(TypeOf<Asset>(), *name);  // a designer's table
}

/// The container lists the objects in a blueprint by their paths, "Doll/Body/Head", which outlive most edits.
int32_t RuntimeAssetDatabase::NumberInBlueprint(const SceneObject& part) const {
    std::string path;
    const Transform* root = &part.Place();
    for (; root->Parent(); root = root->Parent()) path = "/" + root->Owner().name + path;
    const std::string* blueprint = engine::Assets::NameOf(root->Owner().Id());
    if (!blueprint) return 0;
    path = *blueprint + path;
    int32_t identifier = LoadBlueprintPart(path) == &part ? LocalNumber(TypeOf<SceneObject>(), path) : 0;
    if (identifier == 0) Log::Warning("Saves have no number for " + path, &part);
    return identifier;
}

int32_t RuntimeAssetDatabase::GetUniqueIdForPicture(const Sprite& sprite) const {
    const std::string* name = engine::Assets::NameOf(sprite.Id());
    return name ? LocalNumber(TypeOf<Texture>(), *name) : 0;
}

int32_t RuntimeAssetDatabase::LocalNumber(const Type& type, const std::string& name) const {
    for (auto [local, end] = _localNumbers.equal_range(name); local != end; ++local)
        if (local->second.first == type.fullName) return local->second.second;
    return 0;
}

RuntimeAssetDatabase::AssetMetadata* RuntimeAssetDatabase::Find(int32_t identifier) {
    return identifier > 0 && static_cast<size_t>(identifier) <= _metadata.size()
               ? &_metadata[static_cast<size_t>(identifier) - 1]
               : nullptr;
}

Object* RuntimeAssetDatabase::GetCachedObject(int32_t identifier) {
    AssetMetadata* entry = Find(identifier);
    return entry ? Object::Find(entry->LoadedInstanceID) : nullptr;
}

Object* RuntimeAssetDatabase::GetCachedLocalAsset(int32_t identifier) {
    if (Object* cached = GetCachedObject(identifier)) return cached;
    AssetMetadata* entry = Find(identifier);
    const Type* type = entry && entry->local ? Type::Find(entry->local->Type) : nullptr;
    if (!type) return nullptr;
    const std::string& name = entry->local->Asset;
    Object* asset = type == &TypeOf<SceneObject>() ? LoadBlueprintPart(name) : engine::Assets::Load(name, *type);
    if (asset) entry->LoadedInstanceID = asset->Id();
    return asset;
}

Object* RuntimeAssetDatabase::GetCachedDiskAsset(int32_t identifier) {
    if (Object* cached = GetCachedObject(identifier)) return cached;
    Object* asset = ReadDiskAsset(identifier);
    if (!asset) return nullptr;
    CacheObject(*asset, identifier);
    engine::AssetMemory::DestroyWithScene(*As<Asset>(asset));
    return asset;
}

Object* RuntimeAssetDatabase::ReadDiskAsset(int32_t identifier) {
    AssetMetadata* entry = Find(identifier);
    if (!entry || entry->TypeId == AssetKind::HeaderOnly || entry->isMissing) return nullptr;
    _dataStream->SetPosition(entry->StreamPosition);
    SerializerInput input(8192, &*_dataStream);
    input.SetPosition({entry->StreamPosition, entry->StreamPosition + entry->DataSize});
    try {
        if (entry->TypeId == AssetKind::Texture) return TextureEncoder::Deserialize(input);
        if (entry->TypeId == AssetKind::AudioClip) return AudioClipEncoder::Deserialize(input);
    } catch (const std::runtime_error& damage) {  // it costs only itself, and nothing where the game has its own
        Log::Error(damage.what());
        return nullptr;
    }
    throw std::runtime_error("The shared asset database holds a kind of asset that this game does not know");
}

void RuntimeAssetDatabase::CacheObject(const Object& asset, int32_t identifier) {
    AssetMetadata* entry = Find(identifier);
    if (!entry) return;
    entry->LoadedInstanceID = asset.Id();
    _instanceToIdentifier[asset.Id()] = identifier;
}

bool RuntimeAssetDatabase::IsFormerNumber(int32_t identifier) {
    AssetMetadata* entry = Find(identifier);
    return entry && entry->local && entry->local->Hash != entry->AssetHashCode;
}

Object* RuntimeAssetDatabase::ReportIfNone(Object* found, int32_t identifier) {
    if (found || identifier == 0) return found;
    AssetMetadata* entry = Find(identifier);
    if (!entry || !std::exchange(entry->isReported, true))
        Log::Warning("A save refers to asset " + std::to_string(identifier) + ", which this game does not have" +
                     (entry && entry->local ? ": " + entry->local->Asset : ""));
    return nullptr;
}
