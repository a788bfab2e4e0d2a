#include "game/core/world/RoomMemory.h"
#include <set>
#include "engine/scene/AssetMemory.h"
#include "engine/scene/SceneObject.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/ZDRoom.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/saving/ZDSaveManager.h"

static std::set<std::string> NeighboursOf(ZDRoom& room) {
    std::set<std::string> names{room.PreviousRoom.RoomName};
    std::vector<Ref<ZDRoomNavigator>> exits;
    room.Owner().AllBelow(exits, Inactive::Include);
    const Ref<ZDSaveManager> saves = ZDSaveManager::Instance();
    for (const Ref<ZDRoomNavigator>& exit : exits) {
        names.insert(exit->goToRoom.RoomName);
        if (exit->navigateToLastRoom && saves && saves->LastRoom) names.insert(saves->LastRoom->Value());
    }
    return names;
}

void RoomMemory::FocusOn(ZDRoom& current) {
    const std::set<std::string> neighbours = NeighboursOf(current);
    std::vector<Ref<SceneObject>> near{&current.Owner()}, far;
    for (const Ref<ZDRoom>& room : ZDRoom::rooms)
        if (room && room.Get() != &current)
            (neighbours.contains(room->RoomTag.RoomName) ? near : far).push_back(&room->Owner());
    engine::AssetMemory::Focus(std::move(near), std::move(far));
}
