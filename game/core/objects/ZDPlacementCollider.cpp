#include "game/core/objects/ZDPlacementCollider.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"

std::vector<Ref<ZDPlacementCollider>> ZDPlacementCollider::placements;

static constexpr float DepthStep = -0.010001f;  // a hair more than 0.01, which a save would drop
static constexpr float AtRest = 0.02f;          // above the floor line, for balls and boxes alike

void ZDPlacementCollider::Wake() {
    if (Collider() && Collider()->Kind() == ColliderKind::Polygon) Collider()->SetTrigger(true);
    if (dynamicOrder && SortingGroup()) SortingGroup()->SetEnabled(false);
    placements.push_back(this);
}

void ZDPlacementCollider::OnDestroyed() {
    std::erase_if(placements, [this](const Ref<ZDPlacementCollider>& each) { return !each || each.Get() == this; });
}

Ref<ZDPlacementCollider> ZDPlacementCollider::Under(const Component& thing) {
    Transform* parent = thing.Place().Parent();
    return parent ? parent->Owner().Get<ZDPlacementCollider>() : nullptr;
}

Ref<engine::Collider> ZDPlacementCollider::Collider() {
    if (!eventCollider) Fill(eventCollider);
    return eventCollider;
}

Ref<engine::SortingGroup> ZDPlacementCollider::SortingGroup() {
    if (!sortingGroup) Fill(sortingGroup);
    return sortingGroup;
}
void ZDPlacementCollider::SetSortingGroup(engine::SortingGroup* group) { sortingGroup = group; }

int ZDPlacementCollider::Order() {
    return Collider()->IsTrigger() || dynamicOrder || !SortingGroup() ? 0 : int(SortingGroup()->sortingOrder);
}
void ZDPlacementCollider::SetOrder(int order) {
    if (!Collider()->IsTrigger() && !dynamicOrder && SortingGroup()) SortingGroup()->sortingOrder = order;
}

float ZDPlacementCollider::Top() {
    const engine::Collider& ground = *Collider();
    float thickness = 0;
    if (auto* edge = dynamic_cast<const EdgeCollider*>(&ground)) thickness = edge->EdgeRadius();
    if (auto* box = dynamic_cast<const BoxCollider*>(&ground)) thickness = box->EdgeRadius();
    return ground.Bounds().Max().y + thickness;
}

bool ZDPlacementCollider::IsRayOriginPointOverlapedCollHit() const {
    return RayColliderHit && RayColliderHit->Kind() != ColliderKind::Edge && RayOriginPoint.y >= 0 &&
           RayColliderHit->Contains(RayOriginPoint);
}

void ZDPlacementCollider::UpdateOrdering() {
    bool area = Collider()->IsTrigger();
    int interactiveLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_INTERACTIVE);
    int ownLayer = SortingGroup() ? int(SortingGroup()->sortingLayer) : interactiveLayer;
    const auto& children = Place().Children();
    for (size_t i = 0; i < children.size(); ++i) {
        // What lies deeper is ordered by a board or a socket of this furniture.
        Ref<ZDDraggableObject> draggable = children[i]->Owner().Get<ZDDraggableObject>();
        if (!draggable || !draggable->Active()) continue;
        Ref<ZDPhysics> physics = draggable->Physics();
        // What falls is drawn from the start where it will lie: a tall cupboard would else hide it on its way.
        auto height = [&] {
            if (draggable->ignoreDropOverDragables) return draggable->expectedHeight;
            return area ? physics->Foot() : Top();
        };
        if (area) {
            if (physics) draggable->SetSortingOrder(ZDUtilities::GetOrderByY(height()));
            draggable->SetSortingLayerID(interactiveLayer);
            draggable->SetLocalPositionZ(static_cast<float>(i) * DepthStep);
        } else {
            draggable->SetSortingOrder(dynamicOrder ? ZDUtilities::GetOrderByY(std::max(height(), AtRest))
                                                    : static_cast<int>(i) + 1);
            draggable->SetSortingLayerID(ownLayer);
            draggable->SetLocalPositionZ(0);  // with its depth from an area it would cover all that comes later
        }
    }
    OnLayerUpdate.Raise();
}

void ZDPlacementCollider::CollisionBegan(const Collision& collision) {
    Ref<ZDDraggableObject> draggable = collision.other.Owner().Get<ZDDraggableObject>();
    if (onCollisionGo && draggable) {
        const ZDSocketTag* own = draggable->ContainsSocketTag(onCollisionGo->socketTag);
        ZDSocketTag tag = own ? *own : ZDSocketTag(onCollisionGo->socketTag, {});
        if ((own || forceAddToSocket) && onCollisionGo->IsFitting(*draggable->Physics()) &&
            onCollisionGo->Receive(draggable, &tag))
            OnCollisionAddToSocket.Raise(this, draggable);
    }
    OnCollision.Raise(this, collision);
}

void ZDPlacementCollider::CollisionStays(const Collision& collision) {
    Ref<ZDDraggableObject> thing = Owner().Get<Body>() ? collision.other.Owner().Get<ZDDraggableObject>() : nullptr;
    if (thing && !thing->isMoving && Under(*thing).Get() == this) thing->Physics()->SetKinematic(true);
}

void ZDPlacementCollider::DisableCollider() {
    Collider()->SetEnabled(false);
    std::vector<Ref<ZDDraggableObject>> standing;
    for (Transform* child : Place().Children())
        if (Ref<ZDDraggableObject> draggable = child->Owner().Get<ZDDraggableObject>()) standing.push_back(draggable);
    for (const Ref<ZDDraggableObject>& draggable : standing)
        if (draggable) draggable->BeginDrop();
}

void ZDPlacementCollider::EnableCollider() { Collider()->SetEnabled(true); }

void ZDPlacementCollider::Describe(TypeBuilder<ZDPlacementCollider>& type) {
    type.Name("Game", "Zandrel.Core.ZDPlacementCollider");
    type.Base<ZDBehaviour, ContactReceiver>();
    type.Event("OnCollision", &ZDPlacementCollider::OnCollision);
    type.Event("OnCollisionAddToSocket", &ZDPlacementCollider::OnCollisionAddToSocket);
    type.Event("OnLayerUpdate", &ZDPlacementCollider::OnLayerUpdate);
    type.Field("onCollisionGo", &ZDPlacementCollider::onCollisionGo);
    type.Field("forceAddToSocket", &ZDPlacementCollider::forceAddToSocket);
    type.Field("dynamicOrder", &ZDPlacementCollider::dynamicOrder);
    type.Field("RayOriginPoint", &ZDPlacementCollider::RayOriginPoint);
    type.Field("RayHitPoint", &ZDPlacementCollider::RayHitPoint);
    type.Field("RayColliderHit", &ZDPlacementCollider::RayColliderHit);
    type.Method("DisableCollider", &ZDPlacementCollider::DisableCollider);
    type.Method("EnableCollider", &ZDPlacementCollider::EnableCollider);
    type.Method("UpdateOrdering", &ZDPlacementCollider::UpdateOrdering);
}
template struct Registered<ZDPlacementCollider>;
