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
#include "game/saving/folder/AtExit.h"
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

// It may have to be made anew: food that has left, which only the list knows, because rooms still hold it, and what a
// store hands out that sleeps until the child finds it, and may be empty when it wakes out of a save.
void NoteStocks(const SceneObject& built, ListOfSharedItems& held) {
    for (const Ref<ZDShareItem>& item : built.AllBelow<ZDShareItem>(Inactive::Include))
        if (item->Owner().Above<ZDSpawnerBase>() ||
            (Stocks::IsFood(item->Owner()) && !held.ContainsBlueprint(item->shareInformations)))
            Stocks::Note(item->Owner());
}

// The old content goes only when the new one is whole.
void ReplaceRoom(ZDRoom& room, const Ref<SceneObject>& content, ListOfSharedItems& held) {
    if (room.SaveHierarchy) Log::Try([&] { NoteStocks(*room.SaveHierarchy, held); }, &room);
    int index = room.SaveHierarchy ? room.SaveHierarchy->Place().Index() : -1;
    DestroyNow(room.SaveHierarchy);
    room.SaveHierarchy = content;
    content->Place().SetPosition({});
    DeserializationTree::Activate({content}, &room.Place(), Keep::Local);
    if (index >= 0) content->Place().SetIndex(index);  // of equals, the later one is drawn in front
    Log::Try([&] { room.NotifyLoaded(); }, &room);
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

void SceneFiles::LoadGameState(ShareFolder& folder, bool isFirstLoad) {
    if (isFirstLoad) Log::Try([&] { folder.builtRooms.FindTwins(); });
    ListOfSharedItems held = SharedLists(folder).LoadListOfSharedItems(folder.myGameSharableList);
    std::vector<Ref<SceneObject>> contents;
    std::unordered_map<int32_t, Ref<ZDRoom>> rooms;  // by their content
    {
        AtlassBuilder atlas(1024, 1024);
        AtExit complete([&] {
            SpriteProvider::AtlassBuilder = nullptr;
            Log::Try([&] { atlas.Complete(); });
        });
        SpriteProvider::AtlassBuilder = &atlas;
        const auto read = [&](SerializerInput& input) { contents.push_back(folder.ReadObject(input)); };
        std::unordered_set<std::string> files;
        for (const Ref<ZDRoom>& room : std::vector(ZDRoom::rooms))
            if (room && (isFirstLoad || room->ForceLoad())) {
                const std::string& file = *files.insert(RoomFile(folder, *room)).first;
                const bool wasSaved = isFirstLoad && folder.WasSaved(file);
                if (folder.Read(file, read)) rooms[contents.back().Id()] = room;
                else folder.lostRooms.areAny |= wasSaved;
            }
        if (folder.builtRooms.AreCompared())
            for (const std::string& file :
                 ShareFolder::Files().GetFiles(folder.myGameDirectory, RoomEnding, SearchOption::TopDirectoryOnly))
                if (!files.contains(file) && folder.Read(file, read)) folder.restoredFiles.insert(file);
        Log::Try([&] { folder.builtRooms.Renew(contents); });
    }
    if (isFirstLoad) Log::Try([&] { folder.lostRooms.KeepMissing(contents); });
    const auto isIn = [](const ZDRoom& room, const SceneObject& content) {
        return room.SaveHierarchy && ZDIdentifier::Of(*room.SaveHierarchy) == ZDIdentifier::Of(content);
    };
    for (const Ref<SceneObject>& content : contents) {
        Ref<ZDRoom>& room = rooms[content.Id()];
        if (room || ZDRoom::TryGet(room, [&](const ZDRoom& each) { return isIn(each, *content); }))
            ReplaceRoom(*room, content, held);
        else DestroyNow(content);  // no room has such a name any more
    }
    StartRestored(true);
    if (isFirstLoad) folder.lostRooms.RemoveDoubles(contents);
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
