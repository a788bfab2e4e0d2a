#include "game/core/resting/RollingAside.h"
#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>
#include <vector>
#include "engine/core/Clock.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/Falling.h"
#include "game/core/resting/Ground.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/resting/Sight.h"
#include "game/core/resting/TakenFrom.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ComingHome.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"

namespace {
constexpr float Farthest = 16;         // about a view
constexpr float FarthestForDolls = 3;  // they step aside, they don't run; who is lifted shows what is behind
constexpr float Tallest = 5;           // of all that lies about
constexpr float Half = 0.5f;           // of a face
constexpr float NearlyAll = 0.8f;

using RollingAside::SurfaceBelow;

/// Clothes that lie before a doll look as if she wore them, and hide the next ones.
bool CouldWear(const ZDDraggableObject& other, const ZDDraggableObject& thing) {
    if (!RightPlace::IsDollOrPet(other) || RightPlace::IsDollOrPet(thing)) return false;
    return std::ranges::any_of(other.Owner().AllBelow<ZDSocket>(), [&](const Ref<ZDSocket>& place) {
        return place->DraggableParent().Get() == &other && !RightPlace::IsHand(*place) &&
               thing.ContainsSocketTag(place->socketTag);
    });
}

/// So much of it is to be seen, where it is that much of a face.
float ShareOf(const ZDDraggableObject& thing, float face) {
    return RightPlace::IsDollOrPet(thing) ? face : std::min(face, Sight::Found);
}

/// Something behind the thing.
struct Neighbour {
    ZDDraggableObject& other;
    Sight::Spots all;
    std::optional<Sight::Spots> free;  // where one would see it if the thing were away

    /// The thing covers some of it there, and leaves less than one has to see. Nothing covers a sleeper's face.
    bool IsCoveredBy(ZDDraggableObject& thing, const Sight& own, float way, const Sight& room, float face) {
        const bool isCrowded = face < Half;
        const Box area = other.Physics()->DraggableCollider()->Bounds();
        if (!own.Reaches(area.Min() - Vec3{way, 0}, area.Max() - Vec3{way, 0})) return false;
        if (!isCrowded && CouldWear(other, thing)) return true;
        const bool isFace = RightPlace::IsDollOrPet(other);  // eyes have to see it, and fingers to get the others
        auto mayHide = [&](const auto& each) { return each.picture || !isFace; };
        if (!free)
            free = room.FreeOf(all = Sight::SpotsOf(other), [&](const auto& each) {
                return mayHide(each) && each.IsInFrontOf(other) && !each.IsOf(thing);
            });
        const Sight::Spots left = own.FreeOf(free->MovedBy({-way, 0}), mayHide);
        return left.HasLess(isCrowded ? NearlyAll : 1, *free) &&  // in a narrow bed it may touch the sleeper's chin
               (RightPlace::IsAsleep(other) || left.HasLess(ShareOf(other, face), all));
    }
};

/// All that the thing might cover on its way, but for what somebody wears. What stands on the floor makes
/// way for dolls, for what lies there, and for what nobody has put on a shelf; who takes it away finds all else.
std::vector<Neighbour> NeighboursBehind(ZDDraggableObject& thing, const Sight& room) {
    const bool isOnFloor = !thing.HoldingSocket() && !RollingAside::IsOnShelf(thing);
    auto minds = [&](ZDDraggableObject& other) {
        Ref<ZDSocket> place = other.HoldingSocket();
        if (RightPlace::IsDollOrPet(other)) return true;
        if (isOnFloor) return other.cameByItself || (!place && !RollingAside::IsOnShelf(other));
        return !place || !RightPlace::IsOfDollOrPet(*place) || RightPlace::IsHand(*place);
    };
    std::vector<Neighbour> found;
    for (ZDDraggableObject* other : room.Things())
        if (minds(*other) && !ZDUtilities::IsChildOf(*other, thing) &&
            RenderUtilities::IsAInFront(thing.SortingGroup(), other->SortingGroup()))
            found.push_back({*other, {}, {}});
    return found;
}

/// What it lies on or in reaches as far as that.
bool IsGround(ZDDraggableObject& thing, float way) {
    if (Ref<ZDSocket> holder = thing.HoldingSocket()) {
        const Box own = thing.Physics()->DraggableCollider()->Bounds(), place = holder->Collider()->Bounds();
        return own.Min().x + way >= place.Min().x && own.Max().x + way <= place.Max().x;
    }
    Ref<ZDPlacementCollider> surface = SurfaceBelow(thing);
    if (!surface) return false;
    Box foot = thing.Physics()->SupportCollider()->Bounds();
    Collider& ground = *surface->Collider();
    float left = foot.Min().x + way, right = foot.Max().x + way;
    if (!ground.IsTrigger()) return left > ground.Bounds().Min().x && right < ground.Bounds().Max().x;
    return ground.Contains({left, foot.Min().y}) && ground.Contains({right, foot.Min().y});
}

/// What made way for another thing or has filled a dish, on the board where it lay on its first day, has its own place
/// there. 0 for others.
float WayHome(ZDDraggableObject& thing) {
    constexpr float SameHeight = 0.2f, AtHome = 0.02f;
    const Vec2 way = ComingHome::SpotOf(thing) - thing.WorldPosition();
    if (!thing.cameByItself && !thing.goesHome) return 0;
    return std::abs(way.y) < SameHeight && std::abs(way.x) > AtHome ? way.x : 0;
}
}

Ref<ZDPlacementCollider> RollingAside::SurfaceBelow(ZDDraggableObject& thing) {
    Ref<ZDPlacementCollider> surface = ZDPlacementCollider::Under(thing);
    if (surface || thing.HaveASocketParent()) return surface;
    constexpr float Gap = 0.1f;  // until it is first let go, a thing may belong to the room and only stand there
    const GroundHit ground = thing.Physics()->PlacementHit(0);
    return ground.height > thing.Physics()->Foot() - Gap ? ground.surface : nullptr;
}

bool RollingAside::IsOnShelf(ZDDraggableObject& thing) {
    Ref<ZDPlacementCollider> surface = SurfaceBelow(thing);
    return surface && surface->Owner().Layer() != PhysicsLayer::L_FLOOR;
}

std::optional<float> RollingAside::NearestWay(float farthest, float inward, const std::function<bool(float)>& isGood,
                                              float step) {
    for (float far = 0; far <= farthest; far += step)
        for (float way : {far * inward, -far * inward})
            if (isGood(way)) return way;
    return std::nullopt;
}

std::optional<float> RollingAside::WayFor(ZDDraggableObject& thing) {
    Ref<Collider> own = thing.Physics()->DraggableCollider();
    Ref<ZDRoom> room = thing.Owner().Above<ZDRoom>();
    if (!room || !own || !own->IsEnabled()) return 0;
    const Box area = own->Bounds();
    float left = room->RoomTag.leftLimit - area.Min().x, right = room->RoomTag.rightLimit - area.Max().x;
    const float inward = left + right > 0 ? 1 : -1;
    if (room->IsInThisRoom(nullptr)) {  // no doll runs away from the child
        ZDCameraManager& cameras = *ZDCameraManager::Instance();
        const float middle = cameras.CameraTransform().WorldPosition().x, half = cameras.HalfCameraWidth();
        left = std::max(left, std::min(middle - half - area.Min().x, 0.f));
        right = std::min(right, std::max(middle + half - area.Max().x, 0.f));
    }
    const bool isDoll = BottomMenu::IsDoll(thing.Owner());
    const float farthest = isDoll ? FarthestForDolls : Farthest;
    const Vec2 rim{farthest, Tallest};
    const Sight around(area.Min() - rim, area.Max() + rim);
    const Sight self = around.Of(thing);
    std::vector<Neighbour> behind = NeighboursBehind(thing, around);
    const Sight::Spots spots = Sight::SpotsOf(thing);
    const std::vector<Vec2> buttons = around.ButtonsBehind(thing);
    const bool isOnBoard = IsOnShelf(thing), isOnShelf = isOnBoard || thing.HoldingSocket();
    constexpr float Slip = 0.25f;  // from a board's very end it moves fully onto that, and is where a finger has put it
    auto hidesButton = [&](float way) {
        return !isDoll && (std::abs(way) >= Slip || thing.cameByItself) && std::ranges::any_of(buttons, [&](Vec2 spot) {
            return self.Hides(spot - Vec2{way, 0});
        });
    };
    float face = Half;
    auto isBefore = [&](const auto& each) { return each.IsInFrontOf(thing); };
    auto isGood = [&](float way) {
        // Half over the edge of a board it would seem to hang in the air.
        return ((way == 0 && !isOnBoard) || (way >= left && way <= right && IsGround(thing, way))) &&
               std::ranges::none_of(
                   behind, [&](Neighbour& each) { return each.IsCoveredBy(thing, self, way, around, face); }) &&
               (face < Half || !hidesButton(way)) &&
               !around.FreeOf(spots.MovedBy({way, 0}), isBefore)
                    .HasLess(ShareOf(thing, std::max(face, Sight::Found)), spots);
    };
    const float step = isOnShelf ? 0.1f : 0.25f;  // the gap between two things there may be narrow
    if (const float home = WayHome(thing); home != 0 && isOnShelf && isGood(home)) return home;
    if (isGood(0)) return 0;
    // Who has to step aside goes to where faces are seen well. In a crowd little of all behind it has to do.
    for (float each : {NearlyAll, Half, Sight::Found, Sight::Little}) {
        face = each;
        if (auto way = NearestWay(farthest, inward, isGood, step)) return way;
    }
    return std::nullopt;
}

static std::vector<ZDDraggableObject*> ThingsAt(ZDDraggableObject& thing) {
    const Box area = thing.Physics()->DraggableCollider()->Bounds();
    return Sight(area.Min(), area.Max()).Things();
}

std::vector<ZDDraggableObject*> RollingAside::ThingsBefore(ZDDraggableObject& thing) {
    std::vector<ZDDraggableObject*> things = ThingsAt(thing);
    std::erase_if(things, [&](ZDDraggableObject* other) {
        return !RenderUtilities::IsAInFront(other->SortingGroup(), thing.SortingGroup());
    });
    return things;
}

void RollingAside::MakeRoomFor(ZDDraggableObject& newcomer, bool isAwaited) {
    if (newcomer.IsWithSomebody()) return;
    newcomer.cameByItself |= isAwaited;
    for (ZDDraggableObject* other : ThingsAt(newcomer))
        if (other != &newcomer && (isAwaited || !RightPlace::IsDollOrPet(*other) ||
                                   RenderUtilities::IsAInFront(newcomer.SortingGroup(), other->SortingGroup())))
            other->MakeWay();
}

static Ref<ZDDraggableObject> rolling;  // one after the other: two that fell together would roll to the same spot
static float rollingGoal = 0;

static Routine YRoll(ZDDraggableObject& thing) {
    constexpr float Speed = 5, AtRest = 0.001f;
    constexpr int LeastFrames = 12;
    Vec2 last = thing.WorldPosition();
    auto isReady = [&] {
        const Vec2 way = thing.WorldPosition() - std::exchange(last, thing.WorldPosition());  // it may drive by itself
        Ref<Collider> pick = thing.Physics()->DraggableCollider();  // locked while what came home grows
        bool isMyTurn = !rolling || rolling.Get() == &thing || !rolling->rollingRoutine;
        return isMyTurn && !thing.IsUnderFinger() && way.Length() < AtRest &&
               (!pick || (pick->IsEnabled() && !pick->IsLocked()));
    };
    for (int frames = 0; frames < LeastFrames || !isReady(); ++frames) co_await PhysicsStep();
    const std::optional<float> found = thing.IsLoose() ? RollingAside::WayFor(thing) : 0;
    const float way = found.value_or(0), goal = thing.WorldPositionX() + way;
    if (way != 0) {
        rolling = &thing;
        rollingGoal = goal;
    }
    for (int left = static_cast<int>(std::abs(way) / Speed / Clock::FrameTime); left > 0 && thing.IsLoose(); --left) {
        while (thing.IsUnderFinger()) co_await PhysicsStep();
        thing.SetWorldPositionX(thing.WorldPositionX() + (goal - thing.WorldPositionX()) / static_cast<float>(left));
        co_await PhysicsStep();
    }
    if (rolling.Get() == &thing) rolling = nullptr;
    ZDSharing::Instance().onBeforeSave.Remove(&thing, &ZDDraggableObject::MakeWay);
    thing.rollingRoutine = {};
    if (!found && !TakenFrom::IsBack(thing, thing.pointerUpPosition)) Ground::LeaveShelf(thing);
}

void RollingAside::Begin(ZDDraggableObject& thing) {
    ZDSharing& sharing = ZDSharing::Instance();
    sharing.onBeforeSave.Remove(&thing, &ZDDraggableObject::MakeWay);
    if (!thing.IsLoose() || thing.IsParked()) return;
    const bool isRolling = thing.rollingRoutine && rolling.Get() == &thing;
    thing.StopRoutine(std::exchange(thing.rollingRoutine, {}));
    if (rolling.Get() == &thing) rolling = nullptr;
    if (sharing.beforeSave) {
        if (thing.IsFalling()) Falling::Finish(thing);
        return thing.SetWorldPositionX(isRolling ? rollingGoal : thing.WorldPositionX() + WayFor(thing).value_or(0));
    }
    sharing.onBeforeSave.Add(&thing, &ZDDraggableObject::MakeWay);  // a save may come before it has begun to roll
    thing.rollingRoutine = thing.StartRoutine(YRoll(thing));
}
