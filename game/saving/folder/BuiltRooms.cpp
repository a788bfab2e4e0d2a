#include "game/saving/folder/BuiltRooms.h"
#include <algorithm>
#include <filesystem>
#include "engine/device/Files.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDRoom.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/RestoreFolder.h"
#include "game/saving/travel/SharedLists.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/files/FileInterfaceExtensions.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

static constexpr const char* MarkEnding = ".built";

std::string BuiltRooms::File(const std::string& fingerprint) const {
    return Files::Join(folder.directory + "-built", folder.game + "." + fingerprint);
}

std::string BuiltRooms::Mark(const std::string& fingerprint) const {
    return Files::Join(folder.myGameDirectory, fingerprint + MarkEnding);
}

std::string BuiltRooms::Marked() const {
    const auto marks =
        ShareFolder::Files().GetFiles(folder.myGameDirectory, MarkEnding, SearchOption::TopDirectoryOnly);
    return marks.empty() ? "" : std::filesystem::path(marks.front()).stem().string();
}

bool BuiltRooms::Read(const std::string& path, Rooms& rooms) {
    return folder.Read(path, [&](SerializerInput& input) {
        // What is missing in a damaged one would count as taken away.
        const uint64_t sum = input.ReadUInt64();
        const SerializerInput::Place start = input.Here();
        const auto size = static_cast<size_t>(input.Left());
        if (FileInterfaceExtensions::Checksum({input.Bytes(size), size}) != sum)
            throw std::runtime_error("its checksum differs");
        input.SetPosition(start);
        const Rooms read = ShareFolder::Serializers().DeserializationTree().ReadObjects(folder.assets, input);
        rooms.insert(rooms.end(), read.begin(), read.end());
    });
}

Bytes BuiltRooms::ToBytes(const std::vector<SceneObject*>& trees) {
    MemoryStream stream;
    SerializerOutput output(409600, &stream);
    ShareFolder::Serializers().SerializationTree().WriteObjects(folder.assets, output, trees);
    output.Flush();
    const uint64_t sum = FileInterfaceExtensions::Checksum(stream.bytes);
    const auto sumBytes = std::as_bytes(std::span(&sum, 1));
    stream.bytes.insert(stream.bytes.begin(), sumBytes.begin(), sumBytes.end());
    return std::move(stream.bytes);
}

void BuiltRooms::Keep() {
    today = std::to_string(folder.assets.Fingerprint() * 31 + Scenes::Active().Fingerprint());
    if (ShareFolder::Files().FileExists(File(today))) return;
    std::vector<SceneObject*> rooms;
    for (const Ref<ZDRoom>& room : ZDRoom::rooms)
        if (room && room->SaveHierarchy) {
            ZDSharing::Instance().beforeRoomSave.Raise(room);
            rooms.push_back(room->SaveHierarchy);
        }
    ShareFolder::Files().CreateDirectory(folder.directory + "-built");
    ShareFolder::Files().ReplaceFile(File(today), ToBytes(rooms));
}

BuiltRooms::Compared::~Compared() {
    for (const Rooms* rooms : {&built, &today})
        for (const Ref<SceneObject>& room : *rooms) DestroyNow(room);
}

void BuiltRooms::FindTwins() {
    compared.reset();
    IFileInterface& files = ShareFolder::Files();
    const std::vector<std::string> homecomers = Homecomers();
    const std::string marked = files.FileExists(Mark(today)) ? today : Marked();
    if (marked == today && homecomers.empty()) return;
    if (!files.FileExists(File(today))) return;  // the disk was full; the next start tries again

    auto rooms = std::make_unique<Compared>();
    for (const std::string& file : homecomers) Read(file, rooms->built);
    for (const Ref<SceneObject>& item : rooms->built) folder.numbers.Renew(*item);
    areOfToday = marked.empty() || !Read(File(marked), rooms->built);
    if (areOfToday || !Read(File(today), rooms->today)) return;
    rooms->twins.emplace(rooms->built, rooms->today);
    if (marked != today) KeepAbsent(*rooms);

    folder.numbers.Change(rooms->twins->Numbers(), rooms->today);
    for (const Ref<SceneObject>& room : rooms->built) folder.numbers.Renew(*room);
    folder.restoredFiles.insert(homecomers.begin(), homecomers.end());
    compared = std::move(rooms);
}

void BuiltRooms::Renew(Rooms& saved) {
    if (!compared) return;
    const auto rooms = std::move(compared);
    changes =
        RoomComparison::Renew(ShareFolder::Serializers().Datas(), saved, rooms->built, rooms->today, *rooms->twins);
    areOfToday = true;
}

std::unordered_map<std::string, std::string> BuiltRooms::Absent() const {
    std::unordered_map<std::string, std::string> absent;
    for (const std::string& file :
         ShareFolder::Files().GetFiles(folder.restorePath, MarkEnding, SearchOption::TopDirectoryOnly))
        absent[folder.numbers.Renew(std::filesystem::path(file).stem().string())] = file;
    return absent;
}

std::vector<std::string> BuiltRooms::Homecomers() const {
    std::vector<std::string> homecomers;
    const auto absent = Absent();
    // What waits to be restored is in no room yet.
    if (absent.empty() || !RestoreFolder(folder).GetBlueprintsToRestore().empty()) return homecomers;
    const ListOfSharedItems held = SharedLists(folder).LoadListOfSharedItems(folder.myGameSharableList);
    for (size_t i = 0; i < held.Count(); ++i)
        if (const auto found = absent.find(held[i].ToString()); found != absent.end())
            homecomers.push_back(found->second);
    return homecomers;
}

void BuiltRooms::KeepAbsent(const Compared& rooms) {
    const auto known = Absent();
    ListOfSharedItems elsewhere = SharedLists(folder).LoadListOfOthers();
    for (const Ref<ZDShareItem>& item : ZDShareItem::FindAllShareItems(rooms.built)) {
        const std::string name = item->shareInformations.ToString();
        if (!elsewhere.ContainsBlueprint(item->shareInformations) || known.contains(name)) continue;
        const Bytes then = ToBytes({&item->Owner()});
        SceneObject* twin = rooms.twins->Of(item->Owner());
        if (!twin || ToBytes({twin}) != then)
            ShareFolder::Files().ReplaceFile(Files::Join(folder.restorePath, name + MarkEnding), then);
    }
}

void BuiltRooms::NoteSaved() {
    IFileInterface& files = ShareFolder::Files();
    if (!areOfToday || files.FileExists(Mark(today))) return;
    for (const std::string& old : files.GetFiles(folder.myGameDirectory, MarkEnding, SearchOption::TopDirectoryOnly))
        files.DeleteFile(old);
    files.ReplaceFile(Mark(today), {});
    folder.numbers.Save();
    DeleteUnused();
}

void BuiltRooms::DeleteUnused() {
    IFileInterface& files = ShareFolder::Files();
    const std::string own = File("");
    for (const std::string& file : files.GetFiles(folder.directory + "-built", "", SearchOption::TopDirectoryOnly)) {
        if (!file.starts_with(own)) continue;
        const std::string mark = Mark(file.substr(own.size())).substr(folder.directory.size());
        if (files.GetFiles(files.RootPath(), mark, SearchOption::AllDirectories).empty()) files.DeleteFile(file);
    }
}
