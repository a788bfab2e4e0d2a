#include "game/core/resting/Falling.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <utility>
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ContactReceiver.h"
#include "engine/physics/Physics.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/Ground.h"
#include "game/core/resting/LostThings.h"
#include "game/core/resting/Sight.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
constexpr float HairsBreadth = 0.01f;  // so far a foot may have sunk into the line on which another one stands

// Quieter than a fall, and by the material: no prop has to name a sound of its own.
void PlaySetDownSound(ZDDraggableObject& thing) {
    constexpr float Softness = 0.6f;
    auto sounds = ZDSoundManager::Instance();
    const auto* drop = sounds ? sounds->GetDropData(thing.dropSound) : nullptr;
    if (!drop) return;
    if (Ref<ZDAudioController> voice = sounds->Play(drop->clip, drop->volume * Softness, thing.Place()))
        voice->SetPitch(thing.dropPitch);
}

// The band of surfaces that it is let through lies behind it.
bool HasPassedBand(ZDDraggableObject& thing) {
    return thing.ignoreDropOverDragables && thing.ignoredHeightOverDragables > thing.Physics()->Foot();
}

bool IsAbove(const Collider& ground, ZDPhysics& physics) {
    return !ground.IsTrigger() && physics.Foot() < ground.Bounds().Min().y - 0.1f;
}

// On an area it stays as high as it is. But where it is hidden, it falls to the front, and is found again.
bool StaysOn(const GroundHit& ground, ZDDraggableObject& thing) {
    if (!ground.isInside) return false;
    thing.StandOn(*ground.surface);
    return !Sight::IsHiddenForGood(thing);
}

// Its foot may have sunk into it a little.
GroundHit GroundUnder(ZDDraggableObject& thing) {
    const float halfFoot = thing.Physics()->SupportCollider()->Bounds().extents.y;
    return thing.Physics()->SolidBelow(halfFoot, thing.collidersListOverDragables);
}

void EndFall(ZDDraggableObject& thing) {
    thing.StopRoutine(std::exchange(thing.fallingRoutine, {}));
    Falling::PassNothing(thing);
}
}

void Falling::Begin(ZDDraggableObject& thing, GroundHit ground) {
    constexpr float ThrowSeconds = 0.05f;  // for so long the force acts: the hardest throw rises to the ceiling
    const bool isSaving = ZDSharing::Instance().beforeSave;
    ZDPhysics& physics = *thing.Physics();
    if (const float strength = thing.mouseDelta.Length(); strength > 0.2f && !isSaving && thing.mouseDelta.y > 0) {
        thing.mouseDelta = thing.mouseDelta.Normalized();
        physics.AddForce(thing.mouseDelta * (std::min(strength * 250, 500.f) * ThrowSeconds), ForceMode::Impulse);
        return thing.RestartFalling();
    }
    const bool isStacked = !isSaving && Ground::LandsBesideOther(thing, ground);
    const Ref<ZDPlacementCollider> surface = ground.surface;
    if (surface && !isStacked) {
        // A surface that passes things on to a socket hears only of those that bump into it.
        const bool mustBump = surface->onCollisionGo && !surface->Collider()->IsTrigger();
        physics.SetKinematic(!mustBump && !physics.Floats() && StaysOn(ground, thing));
        if (physics.Kinematic()) {
            if (!thing.pointerUp.sound && !isSaving) PlaySetDownSound(thing);
            thing.OnGroundPlaced.Raise(&thing, surface->Collider());
        }
    }
    if (!thing.IsLoose()) return;
    if (surface && (physics.Kinematic() || isSaving)) thing.StandOn(*surface);
    if (surface && physics.Kinematic()) return thing.MakeWay();
    thing.RestartFalling();
    if (isSaving) thing.MakeWay();
}

Routine Falling::Fall(ZDDraggableObject& thing) {
    co_await EndOfFrame();
    while (!thing.isMoving && !thing.CurrentSocketParent() && thing.Physics()->Simulated() && !thing.IsParked()) {
        if (LostThings::IsOutOfWorld(thing)) {
            thing.fallingRoutine = {};
            LostThings::BringBack(thing);
            co_return;
        }
        LostThings::KeepInRoom(thing);
        if (HasPassedBand(thing)) thing.ignoreDropOverDragables = false;
        if (auto surface = GroundUnder(thing).surface) thing.StandOn(*surface);
        thing.OnAir.Raise(&thing);
        co_await PhysicsStep();
    }
    thing.fallingRoutine = {};
}

void Falling::Finish(ZDDraggableObject& thing) {
    ZDPhysics& physics = *thing.Physics();
    if (physics.Floats()) return;
    const GroundHit ground = GroundUnder(thing);
    const bool isStopped = ground.surface && ground.height > thing.ignoredHeightOverDragables;  // as by a seat
    if (thing.ignoreDropOverDragables && !isStopped) {  // past somebody it falls as far as her feet
        physics.SetFoot(std::min(physics.Foot(), thing.ignoredHeightOverDragables));
        thing.ignoreDropOverDragables = false;  // drawn at that depth, it may be hidden
        physics.SetKinematic(StaysOn(physics.PlacementHit(HairsBreadth, thing.collidersListOverDragables), thing));
        if (physics.Kinematic()) return EndFall(thing);
    }
    if (!ground.surface) return;
    thing.StandOn(*ground.surface);
    physics.SetFoot(ground.height);
    physics.SetVelocity({});
}

void Falling::PassBy(ZDDraggableObject& thing, Collider& surface) {
    engine::Physics::IgnorePair(&surface, thing.Physics()->SupportCollider(), true);
    thing.collidersListOverDragables.push_back(&surface);
}

bool Falling::PassBetween(ZDDraggableObject& thing, float start, float end, ZDDraggableObject& over) {
    constexpr float Depth = 0.1f;       // so deep the other may stick in what it stands on
    constexpr float Rounding = 0.001f;  // what falls as the other one did stops as high as that
    if (end <= 0 || start <= end) return false;
    std::array<RayHit, 128> hits;
    LayerMask surfaces = LayerMask::Of(PhysicsLayer::L_FLOOR) | LayerMask::Of(PhysicsLayer::L_SHELF) |
                         LayerMask::Of(PhysicsLayer::L_NON_FLOOR);
    int count =
        engine::Physics::CastBox({thing.WorldPositionX(), start + 99}, {0.055f, 0.1f}, {0, -1}, 9999, surfaces, hits);
    auto all = std::span(hits).first(static_cast<size_t>(count));
    auto lowest = std::ranges::min_element(all, {}, [](const RayHit& hit) { return hit.collider->Bounds().Min().y; });
    for (const RayHit& hit : all) {
        Collider& collider = *hit.collider;
        if (hit.point.y - Depth < end || collider.Place().WorldPosition().y < 0 || &hit == &*lowest) continue;
        if (collider.Kind() != ColliderKind::Edge && collider.Kind() != ColliderKind::Box) continue;
        Ref<ZDPlacementCollider> surface = collider.Owner().Get<ZDPlacementCollider>();
        if (!surface ||
            (surface->SortingGroup() && RenderUtilities::IsAInFront(*surface->SortingGroup(), over.SortingGroup())))
            continue;
        PassBy(thing, collider);
        engine::Physics::IgnorePair(&collider, thing.Physics()->DraggableCollider(), true);  // nor does it touch them
    }
    thing.ignoreDropOverDragables = true;
    thing.ignoredHeightOverDragables = end + Rounding;
    return true;
}

void Falling::PassTo(ZDDraggableObject& thing, float end, ZDDraggableObject& over) {
    const float foot = thing.Physics()->Foot();
    ZDUtilities::FreeTransform(thing);
    EndFall(thing);
    if (!PassBetween(thing, foot, end, over)) return;
    const GroundHit ground = thing.Physics()->SolidBelow(end - foot);
    thing.expectedHeight = ground.height;
    if (ground.surface) thing.StandOn(*ground.surface);
}

void Falling::PassNothing(ZDDraggableObject& thing) {
    ZDPhysics& physics = *thing.Physics();
    thing.ignoreDropOverDragables = false;
    for (const Ref<Collider>& collider : thing.collidersListOverDragables) {
        engine::Physics::IgnorePair(collider, physics.SupportCollider(), false);
        engine::Physics::IgnorePair(collider, physics.DraggableCollider(), false);
    }
    if (!thing.collidersListOverDragables.empty()) physics.IgnoreColliders();  // some of them are never for it
    thing.collidersListOverDragables.clear();
}

void Falling::Touch(ZDDraggableObject& thing) {
    Ref<ZDPhysics> physics = thing.Physics();
    if (!physics || thing.isMoving || thing.IsKeptBySocket() || !physics->SupportCollider() ||
        !physics->SupportCollider()->IsEnabled() || physics->Kinematic())
        return;
    if (!HasPassedBand(thing)) return;
    const GroundHit ground = physics->PlacementHit(thing.ignoredHeightOverDragables - physics->Foot() + HairsBreadth);
    if (!ground.surface || (ground.surface->Collider()->IsTrigger() && !ground.isInside)) return;
    EndFall(thing);
    physics->SetKinematic(StaysOn(ground, thing));
    if (!physics->Kinematic()) return thing.RestartFalling();
    thing.PlayDropSound();  // no collision will tell
    thing.OnGroundPlaced.Raise(&thing, ground.surface->Collider());
    thing.MakeWay();
}

void Falling::Bounce(ZDDraggableObject& thing) {
    Ref<ZDPhysics> physics = thing.Physics();
    if (!physics) return;
    const float speed = std::pow(std::clamp(physics->Velocity().y, 0.f, 2.f) * 0.5f, 3.5f);
    if (thing.dropSoundVolume == 1 || thing.dropSoundVolume * speed > 0.1f) thing.PlayDropSound();
    thing.dropSoundVolume = std::max(thing.dropSoundVolume - 0.3f, 0.f);
    Body& body = *physics->Rigidbody2D();
    body.SetLinearDrag(body.LinearDrag() + 0.5f);
    const float gravity = body.GravityScale();
    if (gravity > 0) body.SetGravityScale(gravity + std::clamp(1 - gravity, -0.65f, 0.65f));
    if (Ref<ZDPlacementCollider> surface = ZDPlacementCollider::Under(thing)) surface->UpdateOrdering();
}

void Falling::Land(ZDDraggableObject& thing, const Collision& collision) {
    ZDPhysics& physics = *thing.Physics();
    if (collision.points.empty() || thing.isMoving || thing.IsKeptBySocket()) return;
    if (!physics.Floats() && IsAbove(collision.other, physics)) return;  // it brushes that on its way down
    if (thing.fallingRoutine && physics.Foot() > -0.5f) EndFall(thing);  // stuck in the floor it is pushed out below
    LostThings::KeepInRoom(thing);                                       // it may still slide
    // What slides off the end of a shelf has not landed there, nor is it drawn among the things up there any more. And
    // what was to fall past a chair, and comes to lie on it after all, lies on the chair.
    Ref<ZDPlacementCollider> below = ZDPlacementCollider::Under(thing);
    Ref<ZDPlacementCollider> surface = collision.other.Owner().Get<ZDPlacementCollider>();
    const bool isSolid = below && !below->Collider()->IsTrigger();
    const bool hasLeft = below && IsAbove(*below->Collider(), physics);
    const bool isHigher = isSolid && surface && physics.Foot() > below->Top() + 0.1f;
    if (hasLeft || isHigher) thing.isOnCollision = false;
    if ((hasLeft || isHigher || !isSolid) && surface && !ZDUtilities::IsChildOf(thing, collision.other)) {
        surface->RayHitPoint = collision.points.front();
        thing.StandOn(*surface);
    }
    if (thing.isOnCollision) return;
    thing.OnGroundDroped.Raise(&thing, collision);
    thing.isOnCollision = true;
    thing.MakeWay();
}
