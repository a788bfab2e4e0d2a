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
    : databaseFile(std::move(databaseFile)), lockFile(std::move(lockFile)),
      numbersFile(this->databaseFile + ".numbers") {}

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
    auto holder = OpenOrReplace(lockFile, [&] { return files->CreateLockFile(lockFile); });
    try {
        holder->Lock();
    } catch (const LockBusy&) {
        return false;
    }
    data.emplace(
        OpenOrReplace(databaseFile, [&] { return FileInterfaceExtensions::OpenOrCreateFile(*files, databaseFile); }));
    lock = std::move(holder);
    Log::Info("Locked database file!");
    return true;
}

void RuntimeAssetDatabase::UnlockDatabaseFile() {
    if (!IsLocked()) return;
    auto holder = std::move(lock);  // lets go after the file is closed, whatever that says
    FileStream file = std::move(data->file);
    data.reset();
    file.Close();
}

/// Nothing where no whole entry begins.
std::optional<RuntimeAssetDatabase::AssetMetadata> RuntimeAssetDatabase::ReadHeader(SerializerInput& input) {
    if (input.Left() < 5) return std::nullopt;
    AssetMetadata entry{static_cast<AssetKind>(input.ReadByte()), input.ReadInt(), 0, 0};
    if (entry.hash == 0) return std::nullopt;  // zeros, where the power went before the entry had reached the disk
    if (entry.kind != AssetKind::HeaderOnly) {
        if (input.Left() < 4) return std::nullopt;
        entry.size = input.ReadInt();
        if (entry.size < 0 || entry.size > input.Left()) return std::nullopt;
    }
    entry.position = input.StreamPosition();
    return entry;
}

void RuntimeAssetDatabase::LoadChanges() {
    const std::vector<AssetMetadata> noted = ReadNumbers();
    const int64_t length = data->Length();
    if (length < 4 && noted.empty()) return DeleteExistingDataAndReset();
    data->SetPosition(0);
    SerializerInput input(8192, &*data);
    const int32_t count = length < 4 ? 0 : input.ReadInt();

    std::vector<AssetMetadata> found;
    dataEnd = 4;
    size_t lost = 0;
    for (AssetMetadata entry : noted) {
        std::optional<AssetMetadata> there;
        if (dataEnd < length) {
            input.SetPosition({dataEnd, length});
            there = ReadHeader(input);
        }
        entry.isMissing = !there || there->kind != entry.kind || there->hash != entry.hash || there->size != entry.size;
        lost += entry.isMissing;
        entry.position = dataEnd + (entry.kind == AssetKind::HeaderOnly ? 5 : 9);
        dataEnd = entry.position + entry.size;
        found.push_back(entry);
    }
    // Behind the noted entries lies what a game wrote that was killed before it could note it. What is whole is as good
    // as any other, and the next entry overwrites the rest.
    if (lost == 0 && dataEnd < length) {
        input.SetPosition({dataEnd, length});
        while (std::optional<AssetMetadata> entry = ReadHeader(input)) {
            input.Skip(entry->size);
            found.push_back(*entry);
            dataEnd = input.StreamPosition();
        }
    }
    if (noted.empty() && static_cast<int64_t>(found.size()) < count) {  // nobody knows which numbers were lost
        IFileInterface& files = *AppFileInterface::FileInterface();
        FileInterfaceExtensions::SetAside(files, databaseFile, "it ends too early, and has no notes");
        data.emplace(files.CreateFile(databaseFile));
        throw std::runtime_error("The shared asset database is damaged");
    }
    if (lost > 0)
        Log::Error("The shared asset database is damaged: " + std::to_string(lost) + " of " +
                   std::to_string(found.size()) + " assets are made again");

    bool isSameFile = entries.size() <= found.size();
    for (size_t i = 0; i < entries.size() && isSameFile; ++i) isSameFile = entries[i].hash == found[i].hash;
    for (size_t i = 0; i < entries.size() && isSameFile; ++i) {
        found[i].loaded = entries[i].loaded;
        found[i].local = entries[i].local;
    }
    if (!isSameFile) {  // another game has begun anew
        cachedNumbers.clear();
        localNumbers.clear();
    }
    entries = std::move(found);
    if (lost == 0 && count != static_cast<int32_t>(entries.size())) WriteCount(entries.size());
    if (noted.size() != entries.size()) WriteNumbers();
}

// The notes repeat the headers of all entries. With them the file can be made again, and saves go on naming the right
// pictures. They begin with a checksum, because a wrong note would be worse than none.

std::vector<RuntimeAssetDatabase::AssetMetadata> RuntimeAssetDatabase::ReadNumbers() const {
    std::optional<Bytes> bytes =
        FileInterfaceExtensions::TryReadAllBytes(*AppFileInterface::FileInterface(), numbersFile);
    std::vector<AssetMetadata> noted;
    if (!bytes) return noted;
    MemoryStream content(std::move(*bytes));
    SerializerInput input(8192, &content);
    if (input.Left() < 8 ||
        input.ReadUInt64() != FileInterfaceExtensions::Checksum(std::span(content.bytes).subspan(8))) {
        Log::Error(numbersFile + " is damaged and is made again");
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
    for (const AssetMetadata& entry : entries) {
        output.WriteByte(static_cast<uint8_t>(entry.kind));
        output.WriteInt(entry.hash);
        output.WriteInt(entry.size);
    }
    output.Flush();
    const uint64_t sum = FileInterfaceExtensions::Checksum(content.bytes);
    const auto sumBytes = std::as_bytes(std::span(&sum, 1));
    content.bytes.insert(content.bytes.begin(), sumBytes.begin(), sumBytes.end());
    Log::Try([&] {
        IFileInterface& files = *AppFileInterface::FileInterface();
        FileStream file = files.CreateFile(numbersFile + ".part");
        file.Write(content.bytes);
        file.Flush();
        file.Close();
        files.MoveFile(numbersFile + ".part", numbersFile);
    });
}

std::unordered_map<int32_t, int32_t> RuntimeAssetDatabase::NumbersByHash() const {
    std::unordered_map<int32_t, int32_t> numbers;
    for (size_t i = 0; i < entries.size(); ++i) numbers[entries[i].hash] = static_cast<int32_t>(i) + 1;
    return numbers;
}

void RuntimeAssetDatabase::LoadContainerDatas(const ResourcesContainer& container) {
    auto known = NumbersByHash();
    ResetLocalContainerDatas();
    localAssets = container.Entries;
    const size_t stored = entries.size();
    for (const ContainerEntry& entry : localAssets) {
        if (entry.Hash == 0) throw std::invalid_argument("The asset " + entry.Asset + " has no hash");
        auto place = known.find(entry.Hash);
        if (place == known.end()) entries.push_back({AssetKind::HeaderOnly, entry.Hash, 0, 0, 0, nullptr, true});
        int32_t identifier = place != known.end() ? place->second : static_cast<int32_t>(entries.size());
        entries[static_cast<size_t>(identifier) - 1].local = &entry;
        localNumbers.emplace(entry.Asset, std::pair(entry.Type, identifier));
    }
    Log::Try([&] { RecallFormerAssets(); });  // a full disk is no reason to give up the saves
    const std::vector<AssetMetadata> before = entries;
    const int64_t end = dataEnd;
    try {
        WriteMissing(stored);
    } catch (const FileError& error) {
        IFileInterface& files = *AppFileInterface::FileInterface();
        files.DeleteFile(databaseFile + CopyEnding);
        if (before.size() > stored) throw;  // nothing on the disk would tell what their numbers mean
        Log::Error(std::string("Assets that only other games need are made again at the next start: ") + error.what());
        data.emplace(files.OpenFile(databaseFile));
        entries = before;
        dataEnd = end;
    }
}

/// Behind the `stored` entries there is nothing yet. If some of those are missing, all are written into a new file,
/// which then takes the place of the damaged one.
void RuntimeAssetDatabase::WriteMissing(size_t stored) {
    const auto isMissing = [](const AssetMetadata& entry) { return entry.isMissing; };
    if (std::ranges::none_of(entries, isMissing)) return;
    IFileInterface& files = *AppFileInterface::FileInterface();
    const std::string copy = databaseFile + CopyEnding;
    std::optional<FileByteStream> damaged;
    if (std::any_of(entries.begin(), entries.begin() + static_cast<ptrdiff_t>(stored), isMissing)) {
        FileStream file = files.CreateFile(copy);
        damaged = std::move(data);
        data.emplace(std::move(file));
        dataEnd = 4;
    }

    TravellersAhead ahead;
    for (const AssetMetadata& entry : entries)
        if (entry.isMissing && entry.local) ahead.Add(*entry.local);
    ahead.Begin();
    Encoded content;
    for (AssetMetadata& entry : entries) {
        if (entry.isMissing) {
            content.kind = AssetKind::HeaderOnly;
            content.bytes.clear();
            if (entry.local) Encode(*entry.local, ahead, content);
        } else if (damaged) {
            content.kind = entry.kind;
            content.bytes.resize(static_cast<size_t>(entry.size));
            damaged->SetPosition(entry.position);
            SerializerInput(8192, &*damaged).ReadBytes(content.bytes.data(), content.bytes.size());
        } else continue;
        Append(entry, content);
    }
    data->file.Flush();  // on the disk before they are counted, and before any save that names them
    WriteCount(entries.size());
    if (damaged) {
        files.MoveFile(copy, databaseFile);
        data.emplace(files.OpenFile(databaseFile));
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
    for (const ContainerEntry& entry : localAssets) {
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
    data->file.SetLength(dataEnd);
    data->SetPosition(dataEnd);
    SerializerOutput output(8192, &*data);
    entry.kind = content.kind;
    entry.size = static_cast<int32_t>(content.bytes.size());
    output.WriteByte(static_cast<uint8_t>(entry.kind));
    output.WriteInt(entry.hash);
    if (entry.kind != AssetKind::HeaderOnly) output.WriteInt(entry.size);
    entry.position = output.StreamPosition();
    output.WriteBytes(content.bytes.data(), content.bytes.size());
    output.Flush();
    dataEnd = output.StreamPosition();
    entry.isMissing = false;
}

void RuntimeAssetDatabase::WriteCount(size_t entriesInFile) {
    auto count = static_cast<int32_t>(entriesInFile);
    data->SetPosition(0);
    data->Write(std::as_bytes(std::span(&count, 1)));
}

void RuntimeAssetDatabase::DeleteExistingDataAndReset() {
    if (!IsLocked()) return Log::Error("Could not DeleteExistingDataAndReset because not locked!");
    data->file.SetLength(0);
    entries.clear();
    cachedNumbers.clear();
    ResetLocalContainerDatas();
    dataEnd = 4;
    WriteCount(entries.size());
}

void RuntimeAssetDatabase::MakeRoom() {
    LoadChanges();
    if (ReadNumbers().size() != entries.size()) return;  // without its notes nothing can be made again
    const auto own = std::find_if(entries.rbegin(), entries.rend(), [](const AssetMetadata& entry) {
                         return !entry.local && entry.kind != AssetKind::HeaderOnly;
                     }).base();
    dataEnd = own == entries.begin() ? 4 : std::prev(own)->position + std::prev(own)->size;
    std::for_each(own, entries.end(), [](AssetMetadata& entry) { entry.isMissing = true; });
    data->file.SetLength(dataEnd);
    WriteCount(static_cast<size_t>(own - entries.begin()));  // a reset takes the notes away
}

void RuntimeAssetDatabase::ResetLocalContainerDatas() {
    localNumbers.clear();
    for (AssetMetadata& entry : entries) entry.local = nullptr;
    localAssets.clear();
}

void RuntimeAssetDatabase::CleanCacheData() {
    std::erase_if(cachedNumbers, [](const auto& cached) { return !Object::Find(cached.first); });
}

int32_t RuntimeAssetDatabase::GetUniqueIdForAsset(const Object& asset) const {
    auto cached = cachedNumbers.find(asset.Id());
    if (cached != cachedNumbers.end()) return cached->second;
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
    for (auto [local, end] = localNumbers.equal_range(name); local != end; ++local)
        if (local->second.first == type.fullName) return local->second.second;
    return 0;
}

RuntimeAssetDatabase::AssetMetadata* RuntimeAssetDatabase::Find(int32_t identifier) {
    return identifier > 0 && static_cast<size_t>(identifier) <= entries.size()
               ? &entries[static_cast<size_t>(identifier) - 1]
               : nullptr;
}

Object* RuntimeAssetDatabase::GetCachedObject(int32_t identifier) {
    AssetMetadata* entry = Find(identifier);
    return entry ? Object::Find(entry->loaded) : nullptr;
}

Object* RuntimeAssetDatabase::GetCachedLocalAsset(int32_t identifier) {
    if (Object* cached = GetCachedObject(identifier)) return cached;
    AssetMetadata* entry = Find(identifier);
    const Type* type = entry && entry->local ? Type::Find(entry->local->Type) : nullptr;
    if (!type) return nullptr;
    const std::string& name = entry->local->Asset;
    Object* asset = type == &TypeOf<SceneObject>() ? LoadBlueprintPart(name) : engine::Assets::Load(name, *type);
    if (asset) entry->loaded = asset->Id();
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
    if (!entry || entry->kind == AssetKind::HeaderOnly || entry->isMissing) return nullptr;
    data->SetPosition(entry->position);
    SerializerInput input(8192, &*data);
    input.SetPosition({entry->position, entry->position + entry->size});
    try {
        if (entry->kind == AssetKind::Texture) return TextureEncoder::Deserialize(input);
        if (entry->kind == AssetKind::AudioClip) return AudioClipEncoder::Deserialize(input);
    } catch (const std::runtime_error& damage) {  // it costs only itself, and nothing where the game has its own
        Log::Error(damage.what());
        return nullptr;
    }
    throw std::runtime_error("The shared asset database holds a kind of asset that this game does not know");
}

void RuntimeAssetDatabase::CacheObject(const Object& asset, int32_t identifier) {
    AssetMetadata* entry = Find(identifier);
    if (!entry) return;
    entry->loaded = asset.Id();
    cachedNumbers[asset.Id()] = identifier;
}

bool RuntimeAssetDatabase::IsFormerNumber(int32_t identifier) {
    AssetMetadata* entry = Find(identifier);
    return entry && entry->local && entry->local->Hash != entry->hash;
}

Object* RuntimeAssetDatabase::ReportIfNone(Object* found, int32_t identifier) {
    if (found || identifier == 0) return found;
    AssetMetadata* entry = Find(identifier);
    if (!entry || !std::exchange(entry->isReported, true))
        Log::Warning("A save refers to asset " + std::to_string(identifier) + ", which this game does not have" +
                     (entry && entry->local ? ": " + entry->local->Asset : ""));
    return nullptr;
}
