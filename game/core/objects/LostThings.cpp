#include "game/core/objects/LostThings.h"
#include <algorithm>
#include <array>
#include <vector>
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/SortingGroup.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"

namespace {
constexpr int Spots = 5;            // so many across and so many up are looked at
constexpr int EnoughSpots = 6;      // more than a rim, for a finger to find the thing
constexpr float ClearRim = 0.1f;    // of a picture, at each side
constexpr float SeeThrough = 0.7f;  // what is fainter hides nothing
constexpr float Rebound = 0.25f;    // of the speed, at the end of a room
constexpr float Bottom = -8;        // of the world: below the floors, and below the shelf for dolls under them

Ref<ZDRoom> RoomAt(float x) {
    Ref<ZDRoom> room;
    ZDRoom::TryGet(room,
                   [&](const ZDRoom& each) { return x >= each.RoomTag.leftLimit && x <= each.RoomTag.rightLimit; });
    return room;
}

/// Whether a toy takes the finger there, that would else reach what lies behind it.
bool TakesFinger(Vec2 spot, ZDDraggableObject& thing) {
    std::array<Ref<Collider>, 128> hits;
    int count = engine::Physics::OverlapCircle(spot, 0.1f, ZDCameraManager::Instance()->interactiveLayer, hits);
    return std::any_of(hits.begin(), hits.begin() + count, [&](const Ref<Collider>& hit) {
        auto input = hit->IsTrigger() ? hit->Owner().Above<IRequireOrderAndLayerUpdate>() : nullptr;
        return input && input->IsEnabled() && dynamic_cast<IInput*>(input.Get()) &&
               !ZDUtilities::IsChildOf(*input, thing) &&
               RenderUtilities::IsAInFront(input->SortingGroup(), thing.SortingGroup());
    });
}

/// A finger that has just let go of it has left it larger.
Rectangle PictureAtRest(ZDDraggableObject& thing) {
    Ref<ZDSprites> sprites = thing.Sprites();
    Vec2 scale = sprites ? sprites->Scale() : Vec2{1, 1};
    if (sprites) sprites->SetScale({1, 1});
    Rectangle picture = ZDUtilities::CalculateBoundsFromRenderers(thing, thing.Physics()->customBounds);
    if (sprites) sprites->SetScale(scale);
    return picture;
}
}

bool LostThings::IsHidden(ZDDraggableObject& thing) {
    Rectangle picture = PictureAtRest(thing);
    Vec2 low{picture.xMin(), picture.yMin()}, size{picture.width, picture.height};
    const Camera& camera = ZDCameraManager::Instance()->GameCamera();
    int own = DrawOrder::NumberOf(thing.SortingGroup());

    std::vector<Box> inFront;
    for (const DrawOrder::Entry& entry : DrawOrder::Room()) {
        auto* sprite = dynamic_cast<SpriteRenderer*>(entry.renderer);
        if (!sprite || !sprite->sprite || entry.sheet || !camera.cullingMask.Has(entry.standing.layer) ||
            DrawOrder::NumberOf(*sprite) <= own || sprite->color.a < SeeThrough ||
            sprite->maskInteraction != MaskInteraction::None)
            continue;
        Box box = sprite->WorldBounds();
        if (box.Min().x < low.x + size.x && box.Max().x > low.x && box.Min().y < low.y + size.y &&
            box.Max().y > low.y && !ZDUtilities::IsChildOf(*sprite, thing) && !ZDUtilities::IsChildOf(*sprite, camera))
            inFront.push_back(box);
    }
    int free = 0;
    for (int i = 0; i < Spots * Spots; ++i) {
        Vec2 share{static_cast<float>(i % Spots), static_cast<float>(i / Spots)};
        share = Vec2{ClearRim, ClearRim} + share * ((1 - 2 * ClearRim) / (Spots - 1));
        Vec2 spot = low + Vec2{size.x * share.x, size.y * share.y};
        bool isHidden = std::ranges::any_of(inFront, [&](const Box& box) {
            return spot.x > box.Min().x && spot.x < box.Max().x && spot.y > box.Min().y && spot.y < box.Max().y;
        });
        if (!isHidden && !TakesFinger(spot, thing) && ++free == EnoughSpots) return false;
    }
    return true;
}

bool LostThings::IsOutOfWorld(ZDDraggableObject& thing) { return thing.WorldPositionY() < Bottom; }

void LostThings::BringBack(ZDDraggableObject& thing) {
    // Where a thing began that was made in play, or came from another location, there may be no room.
    Ref<ZDRoom> home = thing.Owner().Above<ZDRoom>();
    if (const RoomInformations* shown = ZDCameraManager::Instance()->CurrentRoom(); !home && shown) home = shown->room;
    if (home && (!RoomAt(thing.startXPos) || thing.startYPos < 0)) {
        thing.startXPos = (home->RoomTag.leftLimit + home->RoomTag.rightLimit) / 2;
        thing.startYPos = 1;
    }
    thing.ResetToInitialPosition(true);
}

void LostThings::BringAllBack() {
    std::vector<Ref<ZDDraggableObject>> things;
    for (const Ref<ZDRoom>& room : ZDRoom::rooms) {
        if (!room || !room->SaveHierarchy) continue;
        room->SaveHierarchy->AllBelow(things, Inactive::Skip);
        for (const Ref<ZDDraggableObject>& thing : things) {
            if (!thing || !thing->Physics() || !thing->Physics()->SupportCollider() || thing->HaveASocketParent())
                continue;
            bool falls = !thing->Physics()->Kinematic();
            Transform* parent = thing->Place().Parent();
            Ref<ZDPlacementCollider> surface = parent ? parent->Owner().Get<ZDPlacementCollider>() : nullptr;
            if (falls && (IsOutOfWorld(*thing) || !RoomAt(thing->WorldPositionX()))) BringBack(*thing);
            else if (!falls && surface && surface->Collider()->IsTrigger() && IsHidden(*thing)) thing->BeginDrop();
        }
    }
}

void LostThings::KeepInRoom(ZDDraggableObject& thing) {
    Ref<ZDRoom> room = RoomAt(thing.WorldPositionX());
    if (!room || !thing.Physics()->DraggableCollider()) return;
    Box picture = thing.Physics()->DraggableCollider()->Bounds();
    float left = room->RoomTag.leftLimit - picture.Min().x, right = picture.Max().x - room->RoomTag.rightLimit;
    float push = left > 0 ? left : right > 0 ? -right : 0;
    if (push == 0 || (left > 0 && right > 0)) return;
    thing.SetWorldPositionX(thing.WorldPositionX() + push);
    Vec2 speed = thing.Physics()->Velocity();
    if (speed.x * push < 0) thing.Physics()->SetVelocity({speed.x * -Rebound, speed.y});
}
