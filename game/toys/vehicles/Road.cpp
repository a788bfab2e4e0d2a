#include "game/toys/vehicles/Road.h"
#include <algorithm>
#include <array>
#include "engine/physics/Physics.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"

static constexpr float HighestStart = 0.15f;  // above the floor

Ref<PolygonCollider> Road::Under(ZDDraggableObject& toy) {
    Vec2 place = toy.positionWhenPointerIsUp;
    place.y = std::max(place.y, 0.f);  // at the front edge a finger holds it below the floor
    std::array<Ref<Collider>, 32> hits;
    int count = engine::Physics::OverlapCircle(place, HighestStart, LayerMask::Of(PhysicsLayer::L_FLOOR), hits);
    for (int i = 0; i < count; ++i)
        if (Ref<PolygonCollider> area = hits[i]->Owner().Get<PolygonCollider>()) return area;
    return nullptr;
}
