#include "game/core/world/RoomFloor.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/world/ZDRoom.h"

namespace {
template <class T> Ref<T> PartOfFloor(const ZDRoom& room, const char* name) {
    Transform* part = room.SaveHierarchy ? room.SaveHierarchy->Place().Child(name) : nullptr;
    return part ? part->Owner().Get<T>() : nullptr;
}
}

void RoomFloor::Wake() {
    Ref<ZDRoom> room = Owner().Get<ZDRoom>();
    if (!room) return;
    if (auto floor = PartOfFloor<PolygonCollider>(*room, "Floor")) area = floor->Paths();
    if (auto edge = PartOfFloor<EdgeCollider>(*room, "FloorLine")) line = edge->Points();
    room->LoadedSave.Add(this, &RoomFloor::LayAgain);
}

void RoomFloor::LayAgain(ZDRoom* room) {
    if (auto floor = PartOfFloor<PolygonCollider>(*room, "Floor"); floor && floor->Paths() != area)
        floor->SetPaths(area);
    if (auto edge = PartOfFloor<EdgeCollider>(*room, "FloorLine"); edge && edge->Points() != line)
        edge->SetPoints(line);
}

void RoomFloor::Describe(TypeBuilder<RoomFloor>& type) {
    type.Name("Game", "RoomFloor");
    type.Base<ZDBehaviour>();
}
template struct Registered<RoomFloor>;
