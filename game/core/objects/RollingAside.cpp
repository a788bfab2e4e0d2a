#include "game/core/objects/RollingAside.h"
#include <algorithm>
#include <array>
#include <iterator>
#include <span>
#include <vector>
#include "engine/core/LentList.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/LostThings.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/RightPlace.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/world/ZDRoom.h"

namespace {
constexpr float Step = 0.25f, Farthest = 16;  // about a view
constexpr float FarthestForDolls = 3;         // they step aside, they don't run; who is lifted shows what is behind
constexpr int SpotsToBeSeen = 10;             // of 25 on its picture, for a thing to be found

/// What it lies on; none for what hangs, sits or is worn.
Ref<ZDPlacementCollider> SurfaceBelow(ZDDraggableObject& thing) {
    Transform* parent = thing.Place().Parent();
    Ref<ZDPlacementCollider> surface = parent ? parent->Owner().Get<ZDPlacementCollider>() : nullptr;
    if (surface || thing.HaveASocketParent()) return surface;
    constexpr float Gap = 0.1f;  // until it is first let go, a thing may belong to the room and only stand there
    float ground = 0;
    surface = thing.Physics()->PlacementHit(0, &ground);
    return surface && ground > thing.Physics()->SupportCollider()->Bounds().Min().y - Gap ? surface : nullptr;
}

/// Somebody holds or wears it where the thing itself would fit. The thing may have made way for it; lying before it, it
/// would look as if it were still worn.
bool IsInItsPlace(const ZDDraggableObject& other, const ZDDraggableObject& thing) {
    Ref<ZDSocket> place = other.HoldingSocket();
    return place && other.IsWithSomebody() && thing.ContainsSocketTag(place->socketTag);
}

/// A doll may well stand before a table with cups.
bool LieSideBySide(ZDDraggableObject& a, ZDDraggableObject& b) {
    Ref<ZDPlacementCollider> belowA = SurfaceBelow(a), belowB = SurfaceBelow(b);
    auto isFloor = [](const ZDPlacementCollider& each) { return each.Owner().Layer() == PhysicsLayer::L_FLOOR; };
    return belowA && belowB && (belowA == belowB || (isFloor(*belowA) && isFloor(*belowB)));
}

/// Something behind the thing, and where a finger would get it if the thing were away.
struct Neighbour {
    Ref<ZDDraggableObject> other;
    std::vector<Vec2> spots;
    bool mayBeHalfHidden = true;

    bool IsCoveredBy(const Collider& thing, float way) const {
        constexpr float Fingertip = 0.1f;
        constexpr Vec2 Tip[] = {{0, 0}, {Fingertip, 0}, {-Fingertip, 0}, {0, Fingertip}, {0, -Fingertip}};
        auto isFree = [&](Vec2 spot) {
            return std::ranges::none_of(Tip, [&](Vec2 part) { return thing.Contains(spot + part - Vec2{way, 0}); });
        };
        const int all = static_cast<int>(spots.size());
        return std::ranges::count_if(spots, isFree) < (mayBeHalfHidden ? std::min(SpotsToBeSeen, all) : all);
    }
};

/// All that the thing might cover on its way. Of what is nearly hidden already it hides no more.
std::vector<Neighbour> NeighboursBehind(ZDDraggableObject& thing, const Box& area) {
    std::array<Ref<Collider>, 512> hits;
    int count = engine::Physics::OverlapBox(area.center, area.Size() + Vec2{2 * Farthest, 0},
                                            ZDCameraManager::Instance()->interactiveLayer, hits);
    std::vector<Neighbour> found;
    auto add = [&](const Ref<ZDDraggableObject>& other, bool mayBeHalfHidden) {
        if (std::ranges::count(found, other, &Neighbour::other) == 0)
            found.push_back({other, LostThings::SpotsForFinger(*other, 0, &thing), mayBeHalfHidden});
    };
    for (const Ref<Collider>& hit : std::span(hits).first(static_cast<size_t>(count))) {
        Ref<ZDDraggableObject> other = hit->Owner().Get<ZDDraggableObject>();
        if (!other || other.Get() == &thing ||
            !RenderUtilities::IsAInFront(thing.SortingGroup(), other->SortingGroup()))
            continue;
        if (LieSideBySide(*other, thing)) add(other, true);
        LentList<Ref<ZDDraggableObject>> belongings;
        other->Owner().AllBelow(*belongings);
        for (const Ref<ZDDraggableObject>& each : *belongings)
            if (IsInItsPlace(*each, thing)) add(each, RightPlace::IsHand(*each->HoldingSocket()));
    }
    return found;
}

/// What it lies on reaches as far as that.
bool IsGround(ZDDraggableObject& thing, float way) {
    Ref<ZDPlacementCollider> surface = SurfaceBelow(thing);
    if (!surface) return false;
    Box foot = thing.Physics()->SupportCollider()->Bounds();
    Collider& ground = *surface->Collider();
    float left = foot.Min().x + way, right = foot.Max().x + way;
    if (!ground.IsTrigger()) return left > ground.Bounds().Min().x && right < ground.Bounds().Max().x;
    return ground.Contains({left, foot.Min().y}) && ground.Contains({right, foot.Min().y});
}

bool IsShown(const ZDRoom& room) {
    const RoomInformations* shown = ZDCameraManager::Instance()->CurrentRoom();
    return shown && shown->room.Get() == &room;
}

/// Behind a chair, say. Pictures tell only in the room that is shown.
bool IsHiddenAfter(ZDDraggableObject& thing, float way, const ZDRoom& room) {
    if (!IsShown(room)) return false;
    const float x = thing.WorldPositionX();
    thing.SetWorldPositionX(x + way);
    const bool isHidden = LostThings::IsHidden(thing);
    thing.SetWorldPositionX(x);
    return isHidden;
}
}

float RollingAside::WayFor(ZDDraggableObject& thing) {
    Ref<Collider> own = thing.Physics()->DraggableCollider();
    Ref<ZDRoom> room = thing.Owner().Above<ZDRoom>();
    if (!room || !own || !own->IsEnabled()) return 0;
    const Box area = own->Bounds();
    const std::vector<Neighbour> behind = NeighboursBehind(thing, area);
    auto isGood = [&](float way) {
        return std::ranges::none_of(behind, [&](const Neighbour& each) { return each.IsCoveredBy(*own, way); }) &&
               std::ssize(LostThings::SpotsForFinger(thing, way)) >= SpotsToBeSeen;
    };
    if (isGood(0)) return 0;
    float left = room->RoomTag.leftLimit - area.Min().x, right = room->RoomTag.rightLimit - area.Max().x;
    const float inward = left + right > 0 ? 1 : -1;
    if (IsShown(*room)) {  // no doll runs away from the child
        ZDCameraManager& cameras = *ZDCameraManager::Instance();
        const float middle = cameras.CameraTransform().WorldPosition().x, half = cameras.HalfCameraWidth();
        left = std::max(left, std::min(middle - half - area.Min().x, 0.f));
        right = std::min(right, std::max(middle + half - area.Max().x, 0.f));
    }
    const float farthest = BottomMenu::IsDoll(thing.Owner()) ? FarthestForDolls : Farthest;
    for (float far = Step; far <= farthest; far += Step)
        for (float way : {far * inward, -far * inward})
            if (way >= left && way <= right && IsGround(thing, way) && isGood(way) && !IsHiddenAfter(thing, way, *room))
                return way;
    return 0;
}
