#include "game/core/sockets/Cushion.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/sockets/ZDSocket.h"

void Cushion::GiveTo(ZDSocket& seat) {
    if (std::ranges::any_of(seat.Place().Children(), [](Transform* each) { return each->Owner().Get<Cushion>(); }))
        return;
    SceneObject& object = SceneObject::Create("Cushion", &seat.Owner());
    object.SetActive(false);
    object.SetLayer(PhysicsLayer::L_SHELF);
    auto& group = object.Add<engine::SortingGroup>();
    group.sortingLayer = seat.SortingLayerID();
    group.sortingOrder = 1;  // as a doll has there
    object.Add<engine::Body>().SetBodyType(engine::BodyType::Kinematic);
    object.Add<engine::BoxCollider>();
    object.Add<ZDPlacementCollider>();
    object.Add<Cushion>();
    object.SetActive(true);
}

void Cushion::Start() {
    seat = Owner().Above<ZDSocket>();
    if (!seat) return;
    FitToPicture();
    seat->OnReceivedObject.Add(this, &Cushion::MakeRoom);
    seat->OnRemovedObject.Add(this, &Cushion::BeThere);
    if (Ref<ZDDraggableObject> scooter = seat->DraggableParent()) {
        scooter->OnPointerDown.Add(this, &Cushion::GoAlong);
        scooter->OnPointerUp.Add(this, &Cushion::GoAlong);
    }
    BeThere(seat, nullptr);
}

// In a finger it pushes nothing off the shelves that it passes.
void Cushion::GoAlong(Object*, Vec2) { Owner().Get<engine::Body>()->SetSimulated(!seat->DraggableParent()->isMoving); }

// As wide as the lap, but to either side no wider than the seat is drawn, and as high: beside a round stool, or above
// the tail of a unicorn, a toy would hang in the air. What is painted on the wall tells nothing.
void Cushion::FitToPicture() {
    constexpr float Step = 0.05f, Deepest = 0.3f;
    constexpr float Rim = 0.15f;       // below the top: what is round there carries to its sides
    constexpr float Thickness = 0.1f;  // or it would push up what stands on a table before the seat
    std::vector<Ref<engine::SpriteRenderer>> pictures;
    for (const Transform* drawn = &seat->Place(); drawn && pictures.empty(); drawn = drawn->Parent()) {
        drawn->Owner().AllBelow(pictures);                  // a gondola has its own, and not the wheel's
        std::erase_if(pictures, [&](const auto& picture) {  // a scooter can be carried itself
            return picture->Owner().template Above<ZDDraggableObject>() != seat->DraggableParent();
        });
    }
    float top = 0;
    auto isDrawn = [&](float x, float depth) {
        const Vec2 spot = Place().ToWorld({x, top - depth});
        return std::ranges::any_of(pictures, [&](const auto& picture) { return picture->IsOpaqueAt(spot); });
    };
    while (top > -Deepest && !isDrawn(0, Step)) top -= Step;
    const bool isOnWall = top <= -Deepest;
    if (isOnWall) top = 0;
    const Box lap = seat->Collider()->BoundsAtUnitScale();
    auto reach = [&](float side, float farthest) {
        float x = 0;
        while (x < farthest && (isOnWall || isDrawn(side * (x + Step), Rim))) x += Step;
        return std::min(x, farthest);
    };
    const float left = reach(-1, WorldPositionX() - lap.Min().x), right = reach(1, lap.Max().x - WorldPositionX());
    Ref<engine::BoxCollider> surface = Owner().Get<engine::BoxCollider>();
    surface->SetSize({left + right, Thickness});
    surface->SetOffset({(right - left) / 2, top - Thickness / 2});
}

void Cushion::BeThere(Object*, ZDDraggableObject*) {
    Owner().Get<engine::BoxCollider>()->SetEnabled(seat->Count() == 0);
}

// It falls to the front, not onto a sill behind the seat, where a rider who rocks would hide it. A bench may have a
// surface of its own besides: what lies there rolls on along it.
void Cushion::MakeRoom(Object*, ZDDraggableObject* sitter) {
    BeThere(seat, sitter);
    if (seat->isRestoring) return;
    constexpr float Near = 0.2f, Floor = 0.01f;
    const Box lap = seat->Collider()->Bounds();
    std::array<Ref<engine::Collider>, 128> hits;
    int count = engine::Physics::OverlapBox(lap.center, lap.Size(), LayerMask::Of(PhysicsLayer::L_INTERACTIVE), hits);
    for (const Ref<engine::Collider>& hit : std::span(hits).first(static_cast<size_t>(count)))
        if (Ref<ZDDraggableObject> thing = hit ? hit->Owner().Get<ZDDraggableObject>() : nullptr;
            thing && !thing->isMoving && ZDPlacementCollider::Under(*thing) &&
            std::abs(thing->Physics()->Foot() - WorldPositionY()) < Near) {
            if (&ZDPlacementCollider::Under(*thing)->Owner() == &Owner())
                thing->IgnoreHeightInterval(thing->Physics()->Foot(), Floor, sitter);
            thing->BeginDrop();
        }
}

void Cushion::Describe(TypeBuilder<Cushion>& type) {
    type.Name("Game", "Cushion");
    type.Base<ZDBehaviour>();
}
template struct Registered<Cushion>;
