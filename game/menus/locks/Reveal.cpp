#include "game/menus/locks/Reveal.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/core/world/ZDRoom.h"

Ref<EdgeCollider> Reveal::FloorOfCurrentRoom() {
    const RoomInformations* current = ZDCameraManager::Instance()->CurrentRoom();
    if (!current || !current->room || ZDGeneralGameManager::Instance()->IsStartRoom(current)) return nullptr;
    for (const auto& edge : ZDUtilities::FindAllComponentsOfTypeRecursive<EdgeCollider>(current->room->Place()))
        if (edge->EdgeRadius() > 1) return edge;
    return nullptr;
}

Vec3 Reveal::MiddleOfView(const EdgeCollider& floor, Vec3 offset) {
    float x = ZDCameraManager::Instance()->CameraTransform().WorldPosition().x;
    return Vec3{x, floor.Place().WorldPosition().y + floor.EdgeRadius() + 0.3f, 0} + offset;
}

void Reveal::DropOn(EdgeCollider& floor, ZDDraggableObject& thing) {
    thing.Physics()->SetKinematic(false);
    thing.Place().SetParent(&floor.Place());
    thing.UpdateSorting(thing.SortingOrder(), SpriteLayer::S_INTERACTIVE);
    thing.BeginDrop();
}
