#include "engine/physics/EdgeCollider.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/search/PieceList.h"

namespace engine {

void EdgeCollider::SetPoints(std::vector<Vec2> value) {
    points = std::move(value);
    ShapeChanged();
}

void EdgeCollider::SetEdgeRadius(float value) {
    edgeRadius = value;
    ShapeChanged();
}

void EdgeCollider::AddPieces(PieceList& pieces) const {
    for (size_t i = 0; i + 1 < points.size(); ++i) pieces.Add({&points[i], 2}, edgeRadius);
}

void EdgeCollider::Describe(TypeBuilder<EdgeCollider>& type) {
    type.Name("Engine", "EdgeCollider");
    type.Base<Collider>();
    type.Property("points", &EdgeCollider::Points, &EdgeCollider::SetPoints);
    type.Property("edgeRadius", &EdgeCollider::EdgeRadius, &EdgeCollider::SetEdgeRadius);
}

}

template struct Registered<engine::EdgeCollider>;
