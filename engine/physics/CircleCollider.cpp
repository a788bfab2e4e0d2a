#include "engine/physics/CircleCollider.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/search/PieceList.h"

namespace engine {

void CircleCollider::SetRadius(float value) {
    radius = value;
    ShapeChanged();
}

void CircleCollider::AddPieces(PieceList& pieces) const {
    Vec2 center;
    pieces.Add({&center, 1}, radius * pieces.Growth());
}

void CircleCollider::Describe(TypeBuilder<CircleCollider>& type) {
    type.Name("Engine", "CircleCollider");
    type.Base<Collider>();
    type.Property("radius", &CircleCollider::Radius, &CircleCollider::SetRadius);
}

}

template struct Registered<engine::CircleCollider>;
