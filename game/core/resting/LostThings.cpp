#include "game/core/resting/LostThings.h"
#include <algorithm>
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/Sight.h"
#include "game/core/world/ZDRoom.h"

namespace {
constexpr float Rebound = 0.25f;  // of the speed, at the end of a room
constexpr float Bottom = -8;      // of the world: below the floors, and below the shelf for dolls under them
constexpr float Top = 13;         // so high a balloon has left the view, string and all
}

bool LostThings::IsOutOfWorld(ZDDraggableObject& thing) {
    return thing.WorldPositionY() < Bottom || (thing.WorldPositionY() > Top && thing.Physics()->Floats());
}

void LostThings::BringBack(ZDDraggableObject& thing, bool toSocket) {
    if (thing.Physics()->Floats()) return thing.DestroyMe();  // to where balloons come from
    // Where a thing began that was made in play, or came from another location, there may be no room.
    Ref<ZDRoom> home = thing.Owner().Above<ZDRoom>();
    if (const RoomInformations* shown = ZDCameraManager::Instance()->CurrentRoom(); !home && shown) home = shown->room;
    if (home && (!ZDRoom::At(thing.startXPos) || thing.startYPos < 0)) {
        thing.startXPos = (home->RoomTag.leftLimit + home->RoomTag.rightLimit) / 2;
        thing.startYPos = 1;
    }
    thing.ResetToInitialPosition(toSocket);
}

void LostThings::BringAllBack(const std::vector<Ref<SceneObject>>& fuller) {
    for (const Ref<ZDRoom>& room : ZDRoom::rooms) {
        if (!room || !room->SaveHierarchy) continue;
        const float enough =
            std::ranges::find(fuller, room->SaveHierarchy) != fuller.end() ? Sight::Found : Sight::Little;
        for (const Ref<ZDDraggableObject>& thing : room->SaveHierarchy->AllBelow<ZDDraggableObject>()) {
            if (!thing || !thing->Physics() || !thing->Physics()->SupportCollider() || thing->HaveASocketParent() ||
                !thing->Physics()->Simulated())  // in a pile, it goes along with that
                continue;
            bool falls = !thing->Physics()->Kinematic();
            Ref<ZDPlacementCollider> surface = ZDPlacementCollider::Under(*thing);
            bool isAway = surface && !ZDRoom::At(surface->WorldPositionX());  // a board that the child can page to
            bool isOffIt = isAway && thing->Physics()->Foot() < surface->Top() - 0.1f;
            bool isLost = isAway ? isOffIt : IsOutOfWorld(*thing) || !ZDRoom::At(thing->WorldPositionX());
            if (falls && isLost) BringBack(*thing, !isOffIt);
            else if (falls && surface && thing->Physics()->Floats())
                thing->RestartFalling();  // nobody else would tell when it has left
            else if (!falls && surface && surface->Collider()->IsTrigger() && Sight::IsHiddenForGood(*thing, enough))
                thing->BeginDrop();
        }
    }
}

void LostThings::KeepInRoom(ZDDraggableObject& thing) {
    Ref<ZDRoom> room = ZDRoom::At(thing.WorldPositionX());
    if (!room || !thing.Physics()->DraggableCollider()) return;
    Box picture = thing.Physics()->DraggableCollider()->Bounds();
    float left = room->RoomTag.leftLimit - picture.Min().x, right = picture.Max().x - room->RoomTag.rightLimit;
    float push = left > 0 ? left : right > 0 ? -right : 0;
    if (push == 0 || (left > 0 && right > 0)) return;
    thing.SetWorldPositionX(thing.WorldPositionX() + push);
    Vec2 speed = thing.Physics()->Velocity();
    if (speed.x * push < 0) thing.Physics()->SetVelocity({speed.x * -Rebound, speed.y});
}
