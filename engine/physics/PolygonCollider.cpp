#include "engine/physics/PolygonCollider.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/search/CutConvex.h"
#include "engine/physics/search/PieceList.h"

namespace engine {

void PolygonCollider::SetPaths(std::vector<std::vector<Vec2>> value) {
    paths = std::move(value);
    isCut = false;
    ShapeChanged();
}

void PolygonCollider::AddPieces(PieceList& pieces) const {
    if (!isCut) {
        cut.clear();
        for (const std::vector<Vec2>& path : paths)
            for (std::vector<Vec2>& piece : CutConvex(path)) cut.push_back(std::move(piece));
        isCut = true;
    }
    for (const std::vector<Vec2>& piece : cut) pieces.Add(piece, 0);
}

void PolygonCollider::Describe(TypeBuilder<PolygonCollider>& type) {
    type.Name("Engine", "PolygonCollider");
    type.Base<Collider>();
    type.Property("paths", &PolygonCollider::Paths, &PolygonCollider::SetPaths);
}

}

template struct Registered<engine::PolygonCollider>;
