#include "engine/physics/CapsuleCollider.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/search/PieceList.h"

namespace engine {

void CapsuleCollider::SetSize(Vec2 value) {
    size = value;
    ShapeChanged();
}

void CapsuleCollider::SetDirection(CapsuleDirection value) {
    direction = value;
    ShapeChanged();
}

void CapsuleCollider::AddPieces(PieceList& pieces) const {
    bool isVertical = direction == CapsuleDirection::Vertical;
    float width = isVertical ? size.x : size.y, length = isVertical ? size.y : size.x,
          half = std::max(length - width, 0.f) / 2;
    Vec2 end = isVertical ? Vec2{0, half} : Vec2{half, 0}, ends[] = {-end, end};
    pieces.Add(ends, width / 2 * pieces.Growth());
}

void Describe(TypeBuilder<CapsuleDirection>& type) {
    type.Name("Engine", "CapsuleDirection");
    type.Choice("Vertical", CapsuleDirection::Vertical);
    type.Choice("Horizontal", CapsuleDirection::Horizontal);
}

void CapsuleCollider::Describe(TypeBuilder<CapsuleCollider>& type) {
    type.Name("Engine", "CapsuleCollider");
    type.Base<Collider>();
    type.Property("size", &CapsuleCollider::Size, &CapsuleCollider::SetSize);
    type.Property("direction", &CapsuleCollider::Direction, &CapsuleCollider::SetDirection);
}

}

template struct Registered<engine::CapsuleDirection>;
template struct Registered<engine::CapsuleCollider>;
