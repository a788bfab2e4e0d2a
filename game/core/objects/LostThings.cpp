#include "game/core/objects/LostThings.h"
#include <algorithm>
#include <array>
#include <memory>
#include <utility>
#include <vector>
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/DrawList.h"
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
constexpr size_t EnoughSpots = 6;   // more than a rim, for a finger to find the thing
constexpr float ClearRim = 0.1f;    // of a picture, at each side
constexpr float SeeThrough = 0.7f;  // what is fainter hides nothing
constexpr float Rebound = 0.25f;    // of the speed, at the end of a room
constexpr float Bottom = -8;        // of the world: below the floors, and below the shelf for dolls under them
constexpr float Top = 13;           // so high a balloon has left the view, string and all

Ref<ZDRoom> RoomAt(float x) {
    Ref<ZDRoom> room;
    ZDRoom::TryGet(room,
                   [&](const ZDRoom& each) { return x >= each.RoomTag.leftLimit && x <= each.RoomTag.rightLimit; });
    return room;
}

/// What fingers carry hides nothing for good, nor does what it holds.
bool StaysInFrontOf(const Component& other, ZDDraggableObject& thing) {
    return !ZDUtilities::IsChildOf(other, thing) && !other.Owner().Above<ZDDraggableObject>();
}

/// Whether something that counts takes the finger there, that would else reach what lies behind it.
bool TakesFinger(Vec2 spot, ZDDraggableObject& thing, auto&& counts) {
    std::array<Ref<Collider>, 128> hits;
    int count = engine::Physics::OverlapCircle(spot, 0.1f, ZDCameraManager::Instance()->interactiveLayer, hits);
    return std::any_of(hits.begin(), hits.begin() + count, [&](const Ref<Collider>& hit) {
        auto input = hit->IsTrigger() ? hit->Owner().Above<IRequireOrderAndLayerUpdate>() : nullptr;
        return input && input->IsEnabled() && dynamic_cast<IInput*>(input.Get()) && counts(*input) &&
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

/// Spread over the picture: where nothing that counts takes the finger.
std::vector<Vec2> FreeSpots(ZDDraggableObject& thing, const Rectangle& picture, auto&& counts) {
    std::vector<Vec2> spots;
    for (int i = 0; i < Spots * Spots; ++i) {
        Vec2 share{static_cast<float>(i % Spots), static_cast<float>(i / Spots)};
        share = Vec2{ClearRim, ClearRim} + share * ((1 - 2 * ClearRim) / (Spots - 1));
        Vec2 spot{picture.xMin() + picture.width * share.x, picture.yMin() + picture.height * share.y};
        if (!TakesFinger(spot, thing, counts)) spots.push_back(spot);
    }
    return spots;
}

/// The pictures in front of it there, of those that count.
DrawList PicturesInFront(ZDDraggableObject& thing, const Rectangle& picture, auto&& counts) {
    DrawList inFront;
    const Camera& camera = ZDCameraManager::Instance()->GameCamera();
    Vec2 low{picture.xMin(), picture.yMin()}, high = picture.RightTopCorner();
    int own = DrawOrder::NumberOf(thing.SortingGroup());
    for (const DrawOrder::Entry& entry : DrawOrder::Room()) {
        auto* sprite = dynamic_cast<SpriteRenderer*>(entry.renderer);
        if (!sprite || entry.sheet || !camera.cullingMask.Has(entry.standing.layer) ||
            DrawOrder::NumberOf(*sprite) <= own || sprite->maskInteraction != MaskInteraction::None)
            continue;
        Box box = sprite->WorldBounds();
        if (box.Min().x < high.x && box.Max().x > low.x && box.Min().y < high.y && box.Max().y > low.y &&
            counts(*sprite) && !ZDUtilities::IsChildOf(*sprite, camera))
            inFront.Add(*sprite);
    }
    return inFront;
}

/// Takes out the spots that the eye does not see. A box around a chair would also hide what lies between its legs.
void KeepSeen(std::vector<Vec2>& spots, DrawList inFront, const Rectangle& picture) {
    constexpr int Pixels = 32;
    std::unique_ptr<RenderTarget> target(RenderTarget::Create(Pixels, Pixels));
    float side = std::max(picture.width, picture.height);
    inFront.target = target.get();
    const Camera& camera = ZDCameraManager::Instance()->GameCamera();
    inFront.place = {picture.center(), camera.Place().WorldPosition().z};
    inFront.nearClip = camera.nearClip;
    inFront.farClip = camera.farClip;
    inFront.halfHeight = side / 2;
    inFront.Execute();
    std::unique_ptr<Texture> seen(target->Read());
    std::erase_if(spots, [&](Vec2 spot) {
        Vec2 pixel = ((spot - picture.center()) / side + Vec2{0.5f, 0.5f}) * Pixels;
        return seen->PixelAt(static_cast<int>(pixel.x), static_cast<int>(pixel.y)).a > SeeThrough;
    });
}
}

bool LostThings::IsHidden(ZDDraggableObject& thing) {
    // A mop is drawn in parts while it is held, and hears only after this that it was let go.
    if (SortingGroup& group = thing.SortingGroup(); !group.IsEnabled()) {
        group.SetEnabled(true);
        bool isHidden = IsHidden(thing);
        group.SetEnabled(false);
        return isHidden;
    }
    auto stays = [&](const Component& other) { return StaysInFrontOf(other, thing); };
    Rectangle picture = PictureAtRest(thing);
    std::vector<Vec2> spots = FreeSpots(thing, picture, stays);
    if (spots.size() < EnoughSpots) return true;
    DrawList inFront = PicturesInFront(thing, picture, stays);
    if (inFront.IsEmpty() || !Screen::IsOpen()) return false;
    KeepSeen(spots, std::move(inFront), picture);
    return spots.size() < EnoughSpots;
}

bool LostThings::IsSeenAt(Vec2 finger, ZDDraggableObject& thing, const ZDDraggableObject& held) {
    constexpr float Tip = 0.2f;  // from its middle to its rim
    const Rectangle area{finger.x - Tip, finger.y - Tip, 2 * Tip, 2 * Tip};
    DrawList inFront = PicturesInFront(thing, area, [&](const Component& other) {
        return !ZDUtilities::IsChildOf(other, thing) && !ZDUtilities::IsChildOf(other, held);
    });
    std::vector<Vec2> spots{finger};
    for (float side : {-0.9f * Tip, 0.9f * Tip})
        spots.insert(spots.end(), {finger + Vec2{side, 0}, finger + Vec2{0, side}});
    std::vector<Ref<SpriteRenderer>> own;
    thing.Owner().AllBelow(own);
    std::erase_if(spots, [&](Vec2 spot) {  // the region of a hand that is hidden may reach further than its doll
        return std::ranges::none_of(own, [&](const Ref<SpriteRenderer>& part) {
            const Box box = part->WorldBounds();
            return spot.x > box.Min().x && spot.x < box.Max().x && spot.y > box.Min().y && spot.y < box.Max().y;
        });
    });
    if (!inFront.IsEmpty() && Screen::IsOpen()) KeepSeen(spots, std::move(inFront), area);
    return !spots.empty();
}

bool LostThings::IsOutOfReach(ZDDraggableObject& thing) {
    return FreeSpots(thing, PictureAtRest(thing), [&](const Component& other) { return StaysInFrontOf(other, thing); })
        .empty();
}

std::vector<Vec2> LostThings::SpotsForFinger(ZDDraggableObject& thing, float way, const Component* without) {
    Rectangle picture = PictureAtRest(thing);
    picture.x += way;
    return FreeSpots(thing, picture, [&](const Component& other) {
        return !ZDUtilities::IsChildOf(other, thing) && !(without && ZDUtilities::IsChildOf(other, *without));
    });
}

bool LostThings::IsOutOfWorld(ZDDraggableObject& thing) {
    return thing.WorldPositionY() < Bottom || (thing.WorldPositionY() > Top && thing.Physics()->Floats());
}

void LostThings::BringBack(ZDDraggableObject& thing) {
    if (thing.Physics()->Floats()) return thing.DestroyMe();  // to where balloons come from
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
            bool isAway = surface && !RoomAt(surface->Place().WorldPosition().x);  // a board that the child can page to
            if (falls && !isAway && (IsOutOfWorld(*thing) || !RoomAt(thing->WorldPositionX()))) BringBack(*thing);
            else if (!falls && surface && surface->Collider()->IsTrigger() && IsOutOfReach(*thing)) thing->BeginDrop();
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
