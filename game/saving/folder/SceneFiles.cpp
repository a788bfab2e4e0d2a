#include "game/saving/folder/SceneFiles.h"
#include <algorithm>
#include <unordered_set>
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/device/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/identifiers/RShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDSpawnerBase.h"
#include "game/core/world/ZDRoom.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/statics/StaticSaverBase.h"
#include "game/saving/travel/ListOfSharedItems.h"
#include "game/saving/travel/SharedLists.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/assets/AtlassBuilder.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SpriteProvider.h"
#include "game/serialization/graph/StateVariableSerializers.h"

namespace {
constexpr const char* RoomEnding = ".roominfo";

std::string RoomFile(const ShareFolder& folder, const ZDRoom& room) {
    const std::string& name = room.RoomTag.RoomName;
    if (!Files::IsPlainName(name)) throw std::invalid_argument("No file can be named after the room \"" + name + "\"");
    return Files::Join(room.SharedRoom() ? folder.directory : folder.myGameDirectory, name + RoomEnding);
}

std::string StaticsFile(const ShareFolder& folder) { return Files::Join(folder.myGameDirectory, "Other.data"); }

/// While it lives, the small pictures of what is read come onto common pages.
class Atlas {
public:
    Atlas() { SpriteProvider::AtlassBuilder = &builder; }
    ~Atlas() {
        SpriteProvider::AtlassBuilder = nullptr;
        Log::Try([this] { builder.Complete(); });
    }

private:
    AtlassBuilder builder{1024, 1024};
};

/// What rooms held, still asleep.
struct SavedRooms {
    std::vector<Ref<SceneObject>> contents;
    std::unordered_map<int32_t, Ref<ZDRoom>> places;  // by the content's id; others are known by their identifiers
};

bool ReadRoom(ShareFolder& folder, const std::string& file, const Ref<ZDRoom>& room, SavedRooms& saved) {
    const auto read = [&](SerializerInput& input) { saved.contents.push_back(folder.ReadObject(input)); };
    if (!folder.Read(file, read)) return false;
    if (room) saved.places[saved.contents.back()->Id()] = room;
    return true;
}

/// Also those that an update has taken away.
SavedRooms ReadAllRooms(ShareFolder& folder) {
    SavedRooms saved;
    const Atlas atlas;
    std::unordered_set<std::string> files;
    for (const Ref<ZDRoom>& room : std::vector(ZDRoom::rooms)) {
        if (!room) continue;
        const std::string& file = *files.insert(RoomFile(folder, *room)).first;
        const bool wasSaved = folder.WasSaved(file);
        if (!ReadRoom(folder, file, room, saved)) folder.lostRooms.areAny |= wasSaved;
    }
    if (folder.builtRooms.AreCompared())
        for (const std::string& file :
             ShareFolder::Files().GetFiles(folder.myGameDirectory, RoomEnding, SearchOption::TopDirectoryOnly))
            if (!files.contains(file) && ReadRoom(folder, file, nullptr, saved)) folder.restoredFiles.insert(file);
    return saved;
}

// It may have to be made anew: food that has left, which only the list knows, because rooms still hold it, and what a
// store hands out that sleeps until the child finds it, and may be empty when it wakes out of a save.
void NoteStocks(const SceneObject& built, const ListOfSharedItems& held) {
    for (const Ref<ZDShareItem>& item : built.AllBelow<ZDShareItem>(Inactive::Include))
        if (item->Owner().Above<ZDSpawnerBase>() ||
            (Stocks::IsFood(item->Owner()) && !held.ContainsBlueprint(item->shareInformations)))
            Stocks::Note(item->Owner());
}

// The old content goes only when the new one is whole.
void ReplaceRoom(ZDRoom& room, const Ref<SceneObject>& content, const ListOfSharedItems& held) {
    if (room.SaveHierarchy) Log::Try([&] { NoteStocks(*room.SaveHierarchy, held); }, &room);
    int index = room.SaveHierarchy ? room.SaveHierarchy->Place().Index() : -1;
    DestroyNow(room.SaveHierarchy);
    room.SaveHierarchy = content;
    content->Place().SetPosition({});
    DeserializationTree::Activate({content}, &room.Place(), Keep::Local);
    if (index >= 0) content->Place().SetIndex(index);  // of equals, the later one is drawn in front
    Log::Try([&] { room.NotifyLoaded(); }, &room);
}

void PutInPlace(ShareFolder& folder, const SavedRooms& saved) {
    const ListOfSharedItems held = SharedLists(folder).LoadListOfSharedItems(folder.myGameSharableList);
    for (const Ref<SceneObject>& content : saved.contents) {
        const auto isIn = [&](const ZDRoom& room) {
            return room.SaveHierarchy && ZDIdentifier::Of(*room.SaveHierarchy) == ZDIdentifier::Of(*content);
        };
        const auto place = saved.places.find(content->Id());
        Ref<ZDRoom> room = place != saved.places.end() ? place->second : nullptr;
        if (room || ZDRoom::TryGet(room, isIn)) ReplaceRoom(*room, content, held);
        else DestroyNow(content);  // no room has such a name any more
    }
    SceneFiles::StartRestored(true);
}
}

void SceneFiles::SaveGameState(ShareFolder& folder) {
    Stopwatch watch;
    for (const Ref<ZDRoom>& room : std::vector(ZDRoom::rooms)) {
        if (!room || !room->SaveHierarchy) continue;
        ZDSharing::Instance().beforeRoomSave.Raise(room);
        std::string path = RoomFile(folder, *room);
        folder.Write(path, [&](SerializerOutput& output) { folder.WriteObject(output, *room->SaveHierarchy); });
        ZDSharing::Instance().afterRoomSave.Raise(room, path);
    }
    folder.builtRooms.NoteSaved();
    Log::Info("Write rooms " + std::to_string(watch.Milliseconds()) + " milliseconds!");
}

void SceneFiles::LoadGameState(ShareFolder& folder) {
    Log::Try([&] { folder.builtRooms.FindTwins(); });
    SavedRooms saved = ReadAllRooms(folder);
    Log::Try([&] { folder.builtRooms.Renew(saved.contents); });
    Log::Try([&] { folder.lostRooms.KeepMissing(saved.contents); });
    PutInPlace(folder, saved);
    folder.lostRooms.RemoveDoubles(saved.contents);
}

void SceneFiles::LoadForcedRooms(ShareFolder& folder) {
    SavedRooms saved;
    {
        const Atlas atlas;
        for (const Ref<ZDRoom>& room : std::vector(ZDRoom::rooms))
            if (room && room->ForceLoad()) ReadRoom(folder, RoomFile(folder, *room), room, saved);
    }
    PutInPlace(folder, saved);
}

void SceneFiles::SaveStatics(ShareFolder& folder) {
    Stopwatch watch;
    folder.Write(StaticsFile(folder), [](SerializerOutput& output) {
        StaticSaverBase::SaveData(ShareFolder::Serializers().Serializer(), output);
    });
    Log::Info("Save static data " + std::to_string(watch.Milliseconds()) + " milliseconds!");
}

void SceneFiles::LoadStatics(ShareFolder& folder) {
    const std::string file = StaticsFile(folder);
    if (!folder.WasSaved(file)) return;
    folder.Read(file, [&](SerializerInput& input) {
        if (input.Left() == 0 && StaticSaverBase::AreAny() && folder.builtRooms.AreUnchanged())
            throw std::runtime_error("It is empty");
        StaticSaverBase::LoadData(ShareFolder::Serializers().Serializer(), input);
    });
}

void SceneFiles::StartRestored(bool mayComeLater) {
    IdentifierDictionary identifiers = ZDIdentifier::GetIdentifierDictionary();
    RSceneObject::AssignAllSceneObjects(identifiers);
    FsmSceneObjectSerialization::AssignAllSceneObjects(identifiers, mayComeLater);
    FsmObjectSerialization::AssignAllComponents(identifiers, mayComeLater);
    RComponent::AssignAllComponents(identifiers);
    RShareItem::AssignAll(ZDShareItem::FindAllShareItems(Scenes::Active()));
    Scenes::StartPending();
}
