#include "game/saving/folder/BuiltRooms.h"
#include <algorithm>
#include <array>
#include "engine/device/Files.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "game/core/world/ZDRoom.h"
#include "game/saving/folder/AtExit.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

static constexpr const char* MarkEnding = ".built";

BuiltRooms::BuiltRooms(ShareFolder& folder)
    : folder(folder), all(folder.directory + "-built"),
      today(std::to_string(folder.assets.Fingerprint() * 31 + Scenes::Active().Fingerprint())) {}

std::string BuiltRooms::File(const std::string& fingerprint) const {
    return Files::Join(all, folder.game + "." + fingerprint);
}

/// Empty when the child has no rooms here yet, or none that go by a fingerprint.
std::string BuiltRooms::Marked() const {
    const auto marks = ShareFolder::Files().GetFiles(folder.myGameDirectory, MarkEnding, SearchOption::TopDirectoryOnly);
    return marks.empty() ? ""
                         : marks.front().substr(folder.myGameDirectory.size() + 1,
                                                marks.front().size() - folder.myGameDirectory.size() - 1 -
                                                    std::string_view(MarkEnding).size());
}

static void Destroy(const RoomComparison::Rooms& rooms) {
    for (const Ref<SceneObject>& room : rooms) DestroyNow(room);
}

void BuiltRooms::Keep() {
    if (ShareFolder::Files().FileExists(File(today))) return;
    std::vector<SceneObject*> rooms;
    for (const Ref<ZDRoom>& room : ZDRoom::rooms)
        if (room && room->SaveHierarchy) rooms.push_back(room->SaveHierarchy);
    ShareFolder::Files().CreateDirectory(all);
    folder.Write(File(today), [&](SerializerOutput& output) {
        ShareFolder::Serializers().SerializationTree().WriteObjects(folder.assets, output, rooms);
    });
}

RoomComparison::Rooms BuiltRooms::Read(const std::string& fingerprint) {
    RoomComparison::Rooms rooms;
    folder.Read(File(fingerprint), [&](SerializerInput& input) {
        rooms = ShareFolder::Serializers().DeserializationTree().ReadObjects(folder.assets, input);
    });
    return rooms;
}

void BuiltRooms::Renew(const RoomComparison::Rooms& saved) {
    folder.builtRooms = Marked();
    if (folder.builtRooms == today || !ShareFolder::Files().FileExists(File(today))) return;
    if (!saved.empty() && !folder.builtRooms.empty()) {
        const RoomComparison::Rooms built = Read(folder.builtRooms);
        AtExit forgetBuilt([&] { Destroy(built); });
        const RoomComparison::Rooms now = built.empty() ? built : Read(today);
        AtExit forgetNow([&] { Destroy(now); });
        if (!now.empty())
            folder.hasNews = RoomComparison(ShareFolder::Serializers().Datas()).Renew(saved, built, now);
    }
    folder.builtRooms = today;
}

void BuiltRooms::NoteSaved() {
    const std::string marked = Marked();
    if (marked == folder.builtRooms) return;
    IFileInterface& files = ShareFolder::Files();
    const std::string mark = Files::Join(folder.myGameDirectory, folder.builtRooms + MarkEnding);
    if (!marked.empty()) files.DeleteFile(Files::Join(folder.myGameDirectory, marked + MarkEnding));
    files.ReplaceFile(mark, {});
    DeleteUnused();
}

void BuiltRooms::DeleteUnused() {
    IFileInterface& files = ShareFolder::Files();
    const auto isUsed = [&](const std::string& fingerprint) {
        const std::string mark = "/" + folder.game + "/" + fingerprint + MarkEnding;
        return std::ranges::any_of(std::array{"", "-children", "-before-reset"}, [&](const char* place) {
            const std::string children = folder.directory + place;
            return files.DirectoryExists(children) && !files.GetFiles(children, mark, SearchOption::AllDirectories).empty();
        });
    };
    const std::string own = File("");
    for (const std::string& file : files.GetFiles(all, "", SearchOption::TopDirectoryOnly))
        if (file.starts_with(own) && !isUsed(file.substr(own.size()))) files.DeleteFile(file);
}
