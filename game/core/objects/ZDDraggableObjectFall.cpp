#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include "engine/core/Clock.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/TriggersHidden.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/LostThings.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/resting/Sight.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
// Moves a value toward a target by a step, never past it.
float Toward(float value, float target, float step) {
    return std::abs(target - value) <= step ? target : value + (target > value ? step : -step);
}
}

float ZDDraggableObject::SupportBottom() { return Physics()->SupportCollider()->Bounds().Min().y; }

// The band of surfaces that the object is let through lies behind it.
bool ZDDraggableObject::HasPassedIgnoredBand() {
    return ignoreDropOverDragables && ignoredHeightOverDragables > SupportBottom();
}

static bool IsAbove(const Collider& ground, float foot) {
    return !ground.IsTrigger() && foot < ground.Bounds().Min().y - 0.1f;
}

// What slides off the end of a shelf must not go on being drawn among the things up there.
bool ZDDraggableObject::HasFallenOffSurface() {
    Ref<Collider> collider = currentPlacementParent ? currentPlacementParent->Collider() : nullptr;
    return collider && IsAbove(*collider, SupportBottom());
}

Routine ZDDraggableObject::YFalling() {
    co_await EndOfFrame();
    while (!isMoving && !_currentSocketParent && Physics()->Simulated() && !IsParked()) {
        if (LostThings::IsOutOfWorld(*this)) {
            fallingRoutine = {};
            LostThings::BringBack(*this);
            co_return;
        }
        LostThings::KeepInRoom(*this);
        if (HasPassedIgnoredBand()) ignoreDropOverDragables = false;
        Ref<ZDPlacementCollider> surface;
        {
            TriggersHidden guard;
            surface =
                Physics()->PlacementHit(Physics()->SupportCollider()->Bounds().extents.y, collidersListOverDragables);
        }
        if (surface) {
            if (surface != currentPlacementParent) {
                if (currentPlacementParent) currentPlacementParent->UpdateOrdering();
                currentPlacementParent = surface;
                surface->UpdateOrdering();
            }
            StandOn(*surface);
        }
        OnAir.Raise(this);
        co_await PhysicsStep();
    }
    fallingRoutine = {};
}

void ZDDraggableObject::TriggerBegan(Collider& own, Collider& other) { TouchTrigger(other); }
void ZDDraggableObject::TriggerStays(Collider& own, Collider& other) { TouchTrigger(other); }

void ZDDraggableObject::TouchTrigger(Collider& other) {
    Ref<ZDPhysics> physics = Physics();
    if (!physics || IsKeptBySocket() || !physics->SupportCollider() || !physics->SupportCollider()->IsEnabled() ||
        physics->Kinematic())
        return;
    bool take = !isMoving && !isOnCollision && other.IsTrigger() && !ignoreDropOverDragables &&
                !currentPlacementParent && !IgnoreTriggerWhenNotDroppedOnGround;
    if (HasPassedIgnoredBand()) {
        Ref<ZDPlacementCollider> surface = physics->PlacementHit(0);
        if (!surface || (surface->Collider()->IsTrigger() && !surface->IsRayOriginPointOverlapedCollHit())) return;
        EndRoutine(fallingRoutine);
        RestoreIgnoredCollidersFromInterval();
        currentPlacementParent = surface;
        StandOn(*surface);
        bool isHidden = Sight::IsHiddenForGood(*this);
        physics->SetKinematic(surface->IsRayOriginPointOverlapedCollHit() && !isHidden);
        if (isHidden) RestartFalling();
        if (physics->Kinematic()) {  // no collision will tell
            PlayDropSound();
            OnGroundPlaced.Raise(this, surface->Collider());
            MakeWay();
        }
        return;
    }
    if (!take) return;
    if (Ref<ZDPlacementCollider> surface = other.Owner().Get<ZDPlacementCollider>()) {
        currentPlacementParent = surface;
        StandOn(*surface);
    }
    PlayDropSound();
}

void ZDDraggableObject::PlayDropSound() {
    // Two colliders may tell of one landing: the floor and what stands on it.
    if (std::exchange(lastDropSound, Clock::Frame()) == Clock::Frame()) return;
    auto sounds = ZDSoundManager::Instance();
    if (!sounds) return;
    Ref<ZDAudioController> voice = sounds->Play(dropSound, 1, Place());
    if (!voice) return;
    voice->SetPitch(dropPitch);
    voice->SetWorldPositionZ(ZDCameraBounds::Instance()->WorldPositionZ());
}

void ZDDraggableObject::CollisionBegan(const Collision& collision) {
    if (_currentSocketParent) OnGroundDroped.Raise(this, collision);
    if (!IsAlive()) return;
    Ref<ZDPhysics> physics = Physics();
    if (physics) {
        float speed = std::pow(std::clamp(physics->Velocity().y, 0.f, 2.f) * 0.5f, 3.5f);
        if (dropSoundVolume == 1 || dropSoundVolume * speed > 0.1f) PlayDropSound();
    }
    dropSoundVolume = Toward(dropSoundVolume, 0, 0.3f);
    if (physics && physics->Rigidbody2D()) {
        Body& body = *physics->Rigidbody2D();
        body.SetLinearDrag(body.LinearDrag() + 0.5f);
        if (body.GravityScale() > 0) body.SetGravityScale(Toward(body.GravityScale(), 1, 0.65f));
    }
    if (currentPlacementParent) currentPlacementParent->UpdateOrdering();
}

void ZDDraggableObject::CollisionStays(const Collision& collision) {
    if (collision.points.empty() || IsKeptBySocket()) return;
    if (!Physics()->Floats() && IsAbove(collision.other, SupportBottom())) return;  // it brushes that on its way down
    if (fallingRoutine && SupportBottom() > -0.5f) {  // what sticks in the floor is pushed out below, and falls on
        EndRoutine(fallingRoutine);
        RestoreIgnoredCollidersFromInterval();
    }
    if (!isMoving) LostThings::KeepInRoom(*this);  // it may still slide
    if (HasFallenOffSurface()) {                   // it had not landed there
        currentPlacementParent = nullptr;
        isOnCollision = false;
    }
    if (!isMoving && !currentPlacementParent && !ZDUtilities::IsChildOf(*this, collision.other)) {
        IgnoreTriggerWhenNotDroppedOnGround = false;
        if (Ref<ZDPlacementCollider> surface = collision.other.Owner().Get<ZDPlacementCollider>()) {
            surface->RayHitPoint = collision.points.front();
            currentPlacementParent = surface;
            StandOn(*surface);
        }
    }
    const bool hasLanded = !isOnCollision && !isMoving;
    if (hasLanded) OnGroundDroped.Raise(this, collision);
    isOnCollision = true;
    if (hasLanded) MakeWay();
}

static Ref<ZDDraggableObject> rolling;  // one after the other: two that fell together would roll to the same spot
static float rollingGoal = 0;

void ZDDraggableObject::MakeWay() {
    ZDSharing& sharing = ZDSharing::Instance();
    sharing.onBeforeSave.Remove(this, &ZDDraggableObject::MakeWay);
    if (!IsLoose() || IsParked()) return;
    const bool isRolling = rollingRoutine && rolling.Get() == this;
    EndRoutine(rollingRoutine);
    if (rolling.Get() == this) rolling = nullptr;
    if (sharing.beforeSave) {
        if (!collidersListOverDragables.empty()) {  // a save forgets what it is falling past
            TriggersHidden guard;
            float ground = 0;
            if (Physics()->PlacementHit(0, &ground, collidersListOverDragables))
                SetWorldPositionY(WorldPositionY() + ground - SupportBottom());
        }
        return SetWorldPositionX(isRolling ? rollingGoal : WorldPositionX() + RollingAside::WayFor(*this));
    }
    sharing.onBeforeSave.Add(this, &ZDDraggableObject::MakeWay);  // a save may come before it has begun to roll
    rollingRoutine = StartRoutine(YRollAside());
}

Routine ZDDraggableObject::YRollAside() {
    constexpr float Speed = 5, AtRest = 0.05f;
    constexpr int LeastFrames = 12;
    auto isReady = [this] {
        Ref<Collider> pick = Physics()->DraggableCollider();  // locked while what came home grows
        bool isMyTurn = !rolling || rolling.Get() == this || !rolling->rollingRoutine;
        return isMyTurn && Physics()->Velocity().Length() < AtRest &&
               (!pick || (pick->IsEnabled() && !pick->IsLocked()));
    };
    for (int frames = 0; frames < LeastFrames || !isReady(); ++frames) co_await PhysicsStep();
    const float way = IsLoose() ? RollingAside::WayFor(*this) : 0, goal = WorldPositionX() + way;
    if (way != 0) {
        rolling = this;
        rollingGoal = goal;
    }
    for (int left = static_cast<int>(std::abs(way) / Speed / Clock::FrameTime); left > 0 && IsLoose(); --left) {
        SetWorldPositionX(WorldPositionX() + (goal - WorldPositionX()) / static_cast<float>(left));
        co_await PhysicsStep();
    }
    if (rolling.Get() == this) rolling = nullptr;
    ZDSharing::Instance().onBeforeSave.Remove(this, &ZDDraggableObject::MakeWay);
    rollingRoutine = {};
}

bool ZDDraggableObject::IgnoreHeightInterval(float start, float end, ZDDraggableObject* over) {
    if (end <= 0 || start <= end) return false;
    ignoreDropOverDragables = true;

    std::array<RayHit, 128> hits;
    LayerMask surfaces = LayerMask::Of(PhysicsLayer::L_FLOOR) | LayerMask::Of(PhysicsLayer::L_SHELF) |
                         LayerMask::Of(PhysicsLayer::L_NON_FLOOR);
    int count = engine::Physics::CastBox({WorldPositionX(), start + 99}, {0.055f, 0.1f}, {0, -1}, 9999, surfaces, hits);
    auto last = hits.begin() + count;
    auto lowest = std::min_element(hits.begin(), last, [](const RayHit& a, const RayHit& b) {
        return a.collider->Bounds().Min().y < b.collider->Bounds().Min().y;
    });
    for (auto hit = hits.begin(); hit != last; ++hit) {
        Collider& collider = *hit->collider;
        if (hit->point.y - 0.05f < end || collider.Place().WorldPosition().y < 0 || hit == lowest) continue;
        if (collider.Kind() != ColliderKind::Edge && collider.Kind() != ColliderKind::Box) continue;
        Ref<ZDPlacementCollider> surface = collider.Owner().Get<ZDPlacementCollider>();
        if (!surface ||
            (surface->SortingGroup() && RenderUtilities::IsAInFront(*surface->SortingGroup(), over->SortingGroup())))
            continue;
        engine::Physics::IgnorePair(&collider, Physics()->SupportCollider(), true);
        engine::Physics::IgnorePair(&collider, Physics()->DraggableCollider(), true);
        collidersListOverDragables.push_back(&collider);
    }
    bool onArea =
        over->currentPlacementParent && over->currentPlacementParent->Collider()->Kind() == ColliderKind::Polygon;
    ignoredHeightOverDragables = end + (onArea ? 0.01f : 0);
    return true;
}

void ZDDraggableObject::IgnoreTo(float endY, ZDDraggableObject* over) {
    if (!over || endY >= WorldPositionY()) return;
    float bottom = SupportBottom();
    ZDUtilities::FreeTransform(*this);
    currentPlacementParent = nullptr;
    IgnoreTriggerWhenNotDroppedOnGround = false;
    EndRoutine(fallingRoutine);
    if (!IgnoreHeightInterval(bottom, endY, over)) return;

    bool onArea =
        over->currentPlacementParent && over->currentPlacementParent->Collider()->Kind() == ColliderKind::Polygon;
    std::optional<TriggersHidden> guard;
    if (!onArea) guard.emplace();
    if (auto surface = Physics()->PlacementHit(endY - bottom, &expectedHeight)) StandOn(*surface);
}

void ZDDraggableObject::RestoreIgnoredCollidersFromInterval() {
    ignoreDropOverDragables = false;
    for (const Ref<Collider>& collider : collidersListOverDragables) {
        engine::Physics::IgnorePair(collider, Physics()->SupportCollider(), false);
        engine::Physics::IgnorePair(collider, Physics()->DraggableCollider(), false);
    }
    if (!collidersListOverDragables.empty()) Physics()->IgnoreColliders();  // some of them are never for it
    collidersListOverDragables.clear();
}
