#include "game/saving/folder/BuiltRooms.h"
#include <algorithm>
#include <array>
#include <unordered_map>
#include "engine/device/Files.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDRoom.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/ListOfSharedItems.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/files/FileInterfaceExtensions.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

static constexpr const char* MarkEnding = ".built";

struct BuiltRooms::Loose {
    RoomComparison::Rooms trees;

    Loose() = default;
    Loose(Loose&& other) = default;
    ~Loose() {
        for (const Ref<SceneObject>& tree : trees) DestroyNow(tree);
    }
};

/// Things that have come into the rooms, and into `others` those that have not.
static RoomComparison::Rooms FindAgain(const RoomComparison::Rooms& things, const RoomComparison::Rooms& rooms,
                                       const RoomComparison::Test& isHere, std::vector<SceneObject*>& others) {
    if (things.empty()) return {};
    std::unordered_map<int32_t, Ref<SceneObject>> present;
    std::vector<Ref<ZDIdentifier>> identifiers;
    for (const Ref<SceneObject>& room : rooms) {
        room->AllBelow(identifiers, Inactive::Include);
        for (const Ref<ZDIdentifier>& each : identifiers)
            if (isHere(each->Owner())) present.try_emplace(each->ID, &each->Owner());
    }
    RoomComparison::Rooms found;
    for (const Ref<SceneObject>& thing : things)
        if (auto place = present.find(ZDIdentifier::Of(*thing)); place != present.end()) found.push_back(place->second);
        else others.push_back(thing);
    return found;
}

std::string BuiltRooms::File(const std::string& fingerprint) const {
    return Files::Join(folder.directory + "-built", folder.game + "." + fingerprint);
}

std::string BuiltRooms::Mark(const std::string& fingerprint) const {
    return Files::Join(folder.myGameDirectory, fingerprint + MarkEnding);
}

std::string BuiltRooms::Marked() const {
    const auto marks =
        ShareFolder::Files().GetFiles(folder.myGameDirectory, MarkEnding, SearchOption::TopDirectoryOnly);
    if (marks.empty()) return "";
    const size_t start = marks.front().rfind('/') + 1;
    return marks.front().substr(start, marks.front().rfind('.') - start);
}

BuiltRooms::Loose BuiltRooms::Read(const std::string& path) {
    Loose read;
    folder.Read(path, [&](SerializerInput& input) {
        // What is missing in a damaged one would count as taken away.
        const uint64_t sum = input.ReadUInt64();
        const SerializerInput::Place start = input.Here();
        const auto size = static_cast<size_t>(input.Left());
        if (FileInterfaceExtensions::Checksum({input.Bytes(size), size}) != sum)
            throw std::runtime_error("its checksum differs");
        input.SetPosition(start);
        read.trees = ShareFolder::Serializers().DeserializationTree().ReadObjects(folder.assets, input);
    });
    return read;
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

void BuiltRooms::Renew(const RoomComparison::Rooms& saved, ListOfSharedItems& held) {
    const auto isHere = [&](const SceneObject& thing) {
        Ref<ZDShareItem> item = thing.Get<ZDShareItem>();
        return !item || held.ContainsBlueprint(item->shareInformations);
    };
    marked = Marked();
    const Loose wereAway = marked.empty() ? Loose() : Read(Mark(marked));
    marked = Marked();  // none when it was damaged
    std::vector<SceneObject*> areAway;
    const RoomComparison::Rooms comeHome = FindAgain(wereAway.trees, saved, isHere, areAway);
    if (marked == today && comeHome.empty()) return;
    if (!ShareFolder::Files().FileExists(File(today))) return;  // the disk was full; the next start tries again

    Loose areAwayToo;
    const Loose built = marked.empty() || marked == today ? Loose() : Read(File(marked));
    const bool compares = !comeHome.empty() || !built.trees.empty();
    const Loose now = compares ? Read(File(today)) : Loose();
    if (compares && now.trees.empty()) return;
    SerializationDatas& datas = ShareFolder::Serializers().Datas();
    if (!comeHome.empty()) RoomComparison(datas, comeHome, wereAway.trees, now.trees).Renew();
    if (!built.trees.empty()) {
        RoomComparison rooms(datas, saved, built.trees, now.trees);
        rooms.Renew();
        fuller = rooms.Fuller();
        for (SceneObject* missing : rooms.Missing(isHere)) {
            missing->Place().SetParent(nullptr);  // a hat may come home without its doll
            areAwayToo.trees.push_back(missing);
            if (std::ranges::find(areAway, ZDIdentifier::Of(*missing),
                                  [](auto* each) { return ZDIdentifier::Of(*each); }) == areAway.end())
                areAway.push_back(missing);
        }
    }
    away = ToBytes(areAway);
    marked = today;
    hasToNote = true;
}

void BuiltRooms::NoteSaved() {
    if (!std::exchange(hasToNote, false) && Marked() == marked) return;
    IFileInterface& files = ShareFolder::Files();
    for (const std::string& old : files.GetFiles(folder.myGameDirectory, MarkEnding, SearchOption::TopDirectoryOnly))
        files.DeleteFile(old);
    files.ReplaceFile(Mark(marked), away);
    DeleteUnused();
}

void BuiltRooms::DeleteUnused() {
    IFileInterface& files = ShareFolder::Files();
    const auto isUsed = [&](const std::string& fingerprint) {
        const std::string mark = Mark(fingerprint).substr(folder.directory.size());
        return std::ranges::any_of(std::array{"", "-children", "-before-reset"}, [&](const char* place) {
            const std::string worlds = folder.directory + place;
            return files.DirectoryExists(worlds) && !files.GetFiles(worlds, mark, SearchOption::AllDirectories).empty();
        });
    };
    const std::string own = File("");
    for (const std::string& file : files.GetFiles(folder.directory + "-built", "", SearchOption::TopDirectoryOnly))
        if (file.starts_with(own) && !isUsed(file.substr(own.size()))) files.DeleteFile(file);
}
