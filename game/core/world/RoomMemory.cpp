#include "game/core/world/RoomMemory.h"
#include <set>
#include "engine/scene/AssetMemory.h"
#include "engine/scene/SceneObject.h"
#include "game/core/world/RoomStateUpdateBehaviour.h"
#include "game/core/world/ZDRoom.h"
#include "game/core/world/ZDRoomNavigator.h"

static std::set<std::string> NeighboursOf(ZDRoom& room) {
    std::set<std::string> names{room.PreviousRoom.RoomName};
    auto exits = room.Owner().AllBelow<ZDRoomNavigator>(Inactive::Include);
    const auto memory = RoomStateUpdateBehaviour::Instance();
    for (const Ref<ZDRoomNavigator>& exit : exits) {
        names.insert(exit->goToRoom.RoomName);
        if (exit->navigateToLastRoom && memory) names.insert(memory->LastRoom());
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
