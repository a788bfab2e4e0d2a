#include "engine/physics/BoxCollider.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/search/PieceList.h"

namespace engine {

void BoxCollider::SetSize(Vec2 value) {
    size = value;
    ShapeChanged();
}

void BoxCollider::SetEdgeRadius(float value) {
    edgeRadius = value;
    ShapeChanged();
}

void BoxCollider::AddPieces(PieceList& pieces) const {
    Vec2 half = size / 2;
    Vec2 corners[] = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
    pieces.Add(corners, edgeRadius);
}

void BoxCollider::Describe(TypeBuilder<BoxCollider>& type) {
    type.Name("Engine", "BoxCollider");
    type.Base<Collider>();
    type.Property("size", &BoxCollider::Size, &BoxCollider::SetSize);
    type.Property("edgeRadius", &BoxCollider::EdgeRadius, &BoxCollider::SetEdgeRadius);
}

}

template struct Registered<engine::BoxCollider>;
