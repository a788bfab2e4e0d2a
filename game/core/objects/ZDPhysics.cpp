#include "game/core/objects/ZDPhysics.h"
#include <algorithm>
#include <cmath>
#include "engine/core/LentList.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/TriggersHidden.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/CarriedThingsShown.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ISensitive.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
using HitBuffer = std::array<Ref<Collider>, 128>;

Ref<Collider> FindOwnCollider(const SceneObject& object, bool trigger) {
    for (Component* component : object.Components())
        if (auto* collider = dynamic_cast<Collider*>(component); collider && collider->IsTrigger() == trigger)
            return collider;
    return nullptr;
}

// In a finger the picture is larger, and may be turned; a toy wobbles at the tap that changes it.
Rectangle BoundsAtRest(const ZDPhysics& physics) {
    auto measure = [&] { return ZDUtilities::CalculateBoundsFromRenderers(physics); };
    Ref<ZDDraggableObject> thing = physics.Owner().Get<ZDDraggableObject>();
    Ref<ZDSprites> look = thing ? thing->Sprites() : nullptr;
    if (!look) return measure();
    const float angle = look->WorldRotation();
    look->SetWorldRotation(thing->defaultRotation);
    const Rectangle bounds = look->AtFullSize(measure);
    look->SetWorldRotation(angle);
    return bounds;
}

// The first surface below a point, as a ray finds it that passes through the ignored objects.
RayHit FirstBelow(Vec2 from, LayerMask mask, std::span<const Ref<Collider>> ignore) {
    if (ignore.empty()) return engine::Physics::Ray(from, {0, -1}, INFINITY, mask);
    std::array<RayHit, 128> hits;
    int count = engine::Physics::RayAll(from, {0, -1}, INFINITY, mask, hits);
    for (int i = 0; i < count; ++i) {
        bool ignored = std::any_of(ignore.begin(), ignore.end(), [&](const Ref<Collider>& each) {
            return each && &each->Owner() == &hits[i].collider->Owner();
        });
        if (!ignored) return hits[i];
    }
    return {};
}
}

void ZDPhysics::Wake() {
    for (int layer = 0; layer < 32; ++layer) ignoredLayersArray[layer] = !placementLayers.Has(layer);
    Ref<Body> body = Rigidbody2D();
    body->SetConstraints(body->Constraints() | Body::FreezeRotation);
    body->SetCollisionMode(1);
    ResetDefaultValues();
}

void ZDPhysics::Start() {
    Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>();
    if (!draggable || !draggable->isMoving) SetSimulated(true);  // a spawner may have put it into a finger already
    if (!Kinematic()) IgnoreColliders();
}

Ref<Body> ZDPhysics::Rigidbody2D() {
    if (!rigidbody2D) Fill(rigidbody2D);
    return rigidbody2D;
}

Ref<Collider> ZDPhysics::SupportCollider() {
    if (!supportCollider2D) supportCollider2D = FindOwnCollider(Owner(), false);
    return supportCollider2D;
}
void ZDPhysics::SetSupportCollider(Collider* collider) { supportCollider2D = collider; }

Ref<Collider> ZDPhysics::DraggableCollider() {
    if (!draggableCollider2D) draggableCollider2D = FindOwnCollider(Owner(), true);
    return draggableCollider2D;
}
void ZDPhysics::SetDraggableCollider(Collider* collider) { draggableCollider2D = collider; }

bool ZDPhysics::Simulated() { return Rigidbody2D()->IsSimulated(); }
void ZDPhysics::SetSimulated(bool simulated) { Rigidbody2D()->SetSimulated(simulated); }
bool ZDPhysics::Kinematic() { return Rigidbody2D()->BodyType() == BodyType::Kinematic; }
void ZDPhysics::SetKinematic(bool kinematic) {
    SetVelocity({});
    Rigidbody2D()->SetBodyType(kinematic ? BodyType::Kinematic : BodyType::Dynamic);
}
Vec2 ZDPhysics::Velocity() { return Rigidbody2D()->Velocity(); }
void ZDPhysics::SetVelocity(Vec2 velocity) { Rigidbody2D()->SetVelocity(velocity); }
void ZDPhysics::PutInPlay() {
    SetSimulated(true);
    if (Ref<Collider> support = SupportCollider()) support->SetEnabled(true);
    if (Ref<Collider> pick = DraggableCollider()) pick->SetEnabled(true);
}
bool ZDPhysics::Floats() { return Rigidbody2D()->GravityScale() < 0; }
bool ZDPhysics::IsOnGround() { return SupportCollider()->IsTouching(placementLayers); }
float ZDPhysics::Foot() { return SupportCollider()->Bounds().Min().y; }
void ZDPhysics::SetFoot(float height) { SetWorldPositionY(WorldPositionY() + height - Foot()); }

void ZDPhysics::ResetDefaultValues() {
    Rigidbody2D()->SetLinearDrag(0.1f);
    if (!Floats()) Rigidbody2D()->SetGravityScale(3.5f);
}

void ZDPhysics::IgnoreColliders() {
    Ref<Collider> support = SupportCollider();
    if (!support || !support->IsEnabled()) return;
    for (const Ref<ZDPlacementCollider>& surface : ZDPlacementCollider::placements)
        if (surface && ignoredLayersArray[surface->Owner().Layer()])
            engine::Physics::IgnorePair(support, surface->Collider(), true);
}

void ZDPhysics::AddForce(Vec2 force, ForceMode mode) { Rigidbody2D()->AddForce(force, mode); }

int ZDPhysics::Cast(std::span<Ref<Collider>> hits, Vec2 position) {
    LayerMask mask = ZDCameraManager::Instance()->interactiveLayer;
    switch (sweepType) {
    case SweepType::PhysicsCast:
        return DraggableCollider() ? engine::Physics::Overlap(*DraggableCollider(), mask, hits) : 0;
    case SweepType::RaycastFromPivot: return engine::Physics::OverlapCircle(WorldPosition(), 0.02f, mask, hits);
    case SweepType::RaycastFromMouse: return engine::Physics::OverlapCircle(position, 0.02f, mask, hits);
    case SweepType::UseCustom: return engine::Physics::OverlapBox(WorldPosition() + boxOffset, boxSize, mask, hits);
    }
    Log::Error("Sweep type unhandled " + std::to_string(static_cast<int>(sweepType)), this);
    return 0;
}

void ZDPhysics::CollectSensitives(std::vector<Ref<ISensitive>>& found, Vec2 position, bool forceRaycastFromPosition,
                                  float radius) {
    CarriedThingsShown others(Owner().Get<ZDDraggableObject>());
    HitBuffer hits;
    int count =
        forceRaycastFromPosition
            ? engine::Physics::OverlapCircle(position, radius, ZDCameraManager::Instance()->interactiveLayer, hits)
            : Cast(hits, position);
    for (int i = 0; i < count; ++i) {
        if (ZDUtilities::IsChildOf(*hits[i], *this)) continue;
        if (Ref<ISensitive> region = hits[i]->Owner().Get<ISensitive>()) found.push_back(region);
    }
}

// A child holds a bottle by the belly or the foot, and its neck to the lips or over a glass.
void ZDPhysics::CollectAtTip(std::vector<Ref<ISensitive>>& found, Vec2 position) {
    if (sweepType != SweepType::RaycastFromMouse || boxSize == Vec2{}) return;
    sweepType = SweepType::UseCustom;
    CollectSensitives(found, position, false, 0);
    sweepType = SweepType::RaycastFromMouse;
}

std::vector<Ref<ISensitive>> ZDPhysics::GetSensitivesUnderMe(Vec2 position, bool forceRaycastFromPosition,
                                                             float radius) {
    std::vector<Ref<ISensitive>> found;
    CollectSensitives(found, position, forceRaycastFromPosition, radius);
    return found;
}

Ref<ISensitive> ZDPhysics::GetSensitiveUnderMe(Object* calller, Vec2 position, bool forceRaycastFromPosition,
                                               float radius) {
    LentList<Ref<ISensitive>> found;
    CollectSensitives(*found, position, forceRaycastFromPosition, radius);
    return ISensitive::GetSensitive(calller, position, *found);
}

void ZDPhysics::CollectInputs(std::vector<Ref<IRequireOrderAndLayerUpdate>>& found, Vec2 position) {
    HitBuffer hits;
    int count = Cast(hits, position);
    for (int i = 0; i < count; ++i) {
        if (!hits[i]->IsTrigger() || ZDUtilities::IsChildOf(*hits[i], *this)) continue;
        auto candidate = hits[i]->Owner().Above<IRequireOrderAndLayerUpdate>();
        if (candidate && &candidate->Owner() != &Owner() && dynamic_cast<IInput*>(candidate.Get()))
            found.push_back(candidate);
    }
}

Ref<IInput> ZDPhysics::IsOverIInput(Vec2 position) {
    LentList<Ref<IRequireOrderAndLayerUpdate>> found;
    IsOverIInputs(*found, position);
    return found->empty() ? nullptr : dynamic_cast<IInput*>(found->front().Get());
}

Ref<IInput> ZDPhysics::IsOverIInput(Vec2 position, SweepType temporary) {
    SweepType configured = std::exchange(sweepType, temporary);
    Ref<IInput> found = IsOverIInput(position);
    sweepType = configured;
    return found;
}

void ZDPhysics::IsOverIInputs(std::vector<Ref<IRequireOrderAndLayerUpdate>>& found, Vec2 position) {
    found.clear();
    CollectInputs(found, position);
    // Being in front is no total order, so no library sort: it would read past the end.
    for (size_t i = 1; i < found.size(); ++i)
        for (size_t j = i; j > 0 && RenderUtilities::IsAInFront(found[j]->SortingGroup(), found[j - 1]->SortingGroup());
             --j)
            std::swap(found[j], found[j - 1]);
}

std::vector<Ref<IRequireOrderAndLayerUpdate>> ZDPhysics::IsOverIInputs(Vec2 position) {
    std::vector<Ref<IRequireOrderAndLayerUpdate>> found;
    IsOverIInputs(found, position);
    return found;
}

void ZDPhysics::UpdateDragCollider(bool updateWidth, bool updateHeight) {
    auto* box = dynamic_cast<BoxCollider*>(DraggableCollider().Get());
    if (!box || (!updateWidth && !updateHeight)) return;
    float angle = WorldRotation();
    SetWorldRotation(0);
    Rectangle sprites = ZDUtilities::CalculateBoundsFromRenderers(*this, customBounds);
    Vec2 center = sprites.center() - WorldPosition(), size = box->Size(), offset = box->Offset();
    SetWorldRotation(angle);
    if (updateWidth) {
        size.x = sprites.width;
        offset.x = center.x;
    }
    if (updateHeight) {
        size.y = sprites.height;
        offset.y = center.y;
    }
    if (sprites.IsEmpty() || !std::isfinite(size.x) || !std::isfinite(size.y)) return;
    box->SetSize(size);
    box->SetOffset(offset);
}

void ZDPhysics::UpdateSupportCollider(float below) {
    if (ZDSharing::Instance().IsLoading || !SupportCollider()) return;
    float angle = WorldRotation();
    Vec3 scale = Place().Scale();
    Place().SetScale({1, 1, 1});
    SetWorldRotation(0);
    const Rectangle sprites = BoundsAtRest(*this);
    if (!sprites.IsEmpty() && std::isfinite(sprites.x) && sprites.x != 0 && std::isfinite(sprites.y)) {
        Vec2 bottom = sprites.Bottom() - WorldPosition();
        SupportCollider()->SetOffset({bottom.x, bottom.y - below + SupportCollider()->Bounds().extents.y});
    }
    SetWorldRotation(angle);
    Place().SetScale(scale);
}

GroundHit ZDPhysics::PlacementHit(float offset, std::span<const Ref<Collider>> ignore) {
    IgnoreColliders();
    Box support = SupportCollider()->Bounds();
    Vec2 left{support.Min().x, support.Min().y + offset}, right{support.Max().x, left.y};
    RayHit leftHit = FirstBelow(left, placementLayers, ignore), rightHit = FirstBelow(right, placementLayers, ignore);
    if (!leftHit.collider || !rightHit.collider) return {};
    bool leftWins = leftHit.distance < rightHit.distance;
    const RayHit& hit = leftWins ? leftHit : rightHit;

    GroundHit found{hit.collider->Owner().Get<ZDPlacementCollider>(), hit.point.y};
    if (Ref<ZDPlacementCollider> surface = found.surface) {
        surface->RayOriginPoint = leftWins ? left : right;
        surface->RayHitPoint = hit.point;
        surface->RayColliderHit = hit.collider;
        found.isInside = surface->IsRayOriginPointOverlapedCollHit();
    }
    return SkipFullSurfaces(found, ignore);
}

GroundHit ZDPhysics::SolidBelow(float offset, std::span<const Ref<Collider>> ignore) {
    TriggersHidden guard;
    return PlacementHit(offset, ignore);
}

Ref<ZDPlacementCollider> ZDPhysics::IgnoreRecursive(ZDPlacementCollider* placement) {
    return SkipFullSurfaces({placement}, {}).surface;
}

// A surface that passes things on to a socket is no ground for what that socket cannot take. Each surface is
// skipped once, so the search ends at the ground.
GroundHit ZDPhysics::SkipFullSurfaces(const GroundHit& found, std::span<const Ref<Collider>> skipped) {
    Ref<ZDPlacementCollider> surface = found.surface;
    if (!surface || !surface->onCollisionGo || surface->onCollisionGo->IsFitting(*this)) return found;
    Ref<Collider> collider = surface->Collider();
    engine::Physics::IgnorePair(SupportCollider(), collider, true);
    LentList<Ref<Collider>> all;
    all->assign(skipped.begin(), skipped.end());
    all->push_back(collider);
    return PlacementHit(surface->WorldPositionY() - SupportCollider()->Bounds().center.y, *all);
}

Vec3 ZDPhysics::getLowestPoint() {
    Vec3 place = SupportCollider()->Place().WorldPosition();
    Vec2 offset = SupportCollider()->Offset();
    return {place.x + offset.x, place.y + offset.y + 0.05f, place.z};
}

void ZDPhysics::Describe(TypeBuilder<ZDPhysics>& type) {
    type.Name("Game", "Zandrel.Core.ZDPhysics");
    type.Base<ZDBehaviour>();
    type.Requires<Body>();
    type.Field("placementLayers", &ZDPhysics::placementLayers);
    type.Field("sweepType", &ZDPhysics::sweepType);
    type.Field("boxSize", &ZDPhysics::boxSize);
    type.Field("boxOffset", &ZDPhysics::boxOffset);
    type.Field("customBounds", &ZDPhysics::customBounds);
}
template struct Registered<ZDPhysics>;

void Describe(TypeBuilder<ZDPhysics::SweepType>& type) {
    type.Name("Game", "Zandrel.Core.ZDPhysics+SweepType");
    type.Choice("PhysicsCast", ZDPhysics::SweepType::PhysicsCast);
    type.Choice("RaycastFromPivot", ZDPhysics::SweepType::RaycastFromPivot);
    type.Choice("RaycastFromMouse", ZDPhysics::SweepType::RaycastFromMouse);
    type.Choice("UseCustom", ZDPhysics::SweepType::UseCustom);
}
template struct Registered<ZDPhysics::SweepType>;
