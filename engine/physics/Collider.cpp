#include "engine/physics/Collider.h"
#include <algorithm>
#include "engine/core/LentList.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/search/ColliderIndex.h"
#include "engine/physics/search/PieceList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

Collider::Collider() : entry(std::make_unique<ColliderEntry>(this)) {}
Collider::~Collider() { ColliderIndex::Get().Keep(std::move(entry)); }

void Collider::Wake() { ColliderIndex::Get().Add(*this); }
void Collider::OnDestroyed() { ColliderIndex::Get().Remove(*this); }
void Collider::OnEnabled() { ColliderIndex::Get().Touch(*entry); }

void Collider::OnDisabled() {
    ++entry->timesOff;
    ColliderIndex::Get().Touch(*entry);
}

void Collider::ShapeChanged() {
    entry->isStale = true;
    if (entry->isAwake) ColliderIndex::Get().Touch(*entry);
}

ColliderLock Collider::Lock() { return ColliderLock(*this); }

void Collider::CountLocks(int change) {
    if (locks == 0) ++entry->timesOff;
    locks += change;
    ShapeChanged();
}

void Collider::SetOffset(Vec2 value) {
    offset = value;
    ShapeChanged();
}

void Collider::SetTrigger(bool value) {
    trigger = value;
    ShapeChanged();
}

const std::vector<Convex>& Collider::Pieces() const {
    if (entry->isStale || !entry->isAwake) {  // nobody tells of the moves of what sleeps
        PieceList pieces(entry->pieces, Place().World(), offset);
        if (pieces.Growth() > 0) AddPieces(pieces);  // what is hidden by its scale isn't there
        entry->isStale = false;
        entry->box = {{0, 0}, {0, 0}};
        bool isFirst = true;
        for (const Convex& piece : entry->pieces)
            for (int i = 0; i < piece.count; ++i) {
                b2Vec2 corner(piece.sides[i].corner.x, piece.sides[i].corner.y), round(piece.radius, piece.radius);
                b2AABB box{corner - round, corner + round};
                if (std::exchange(isFirst, false)) entry->box = box;
                else entry->box.Combine(box);
            }
    }
    return entry->pieces;
}

const std::vector<Convex>& Collider::PiecesNow() const {
    ColliderIndex::Get().Refresh();
    return Pieces();
}

Box Collider::Around(const std::vector<Convex>& pieces) const {
    Vec3 at = Place().WorldPosition();
    if (pieces.empty()) return {at, {}};
    bool isRound = Kind() == ColliderKind::Circle || Kind() == ColliderKind::Capsule;
    Vec2 min = pieces.front().sides[0].corner, max = min;
    for (const Convex& piece : pieces) {
        float radius = isRound ? piece.radius : 0;
        for (int i = 0; i < piece.count; ++i) {
            Vec2 corner = piece.sides[i].corner;
            min = {std::min(min.x, corner.x - radius), std::min(min.y, corner.y - radius)};
            max = {std::max(max.x, corner.x + radius), std::max(max.y, corner.y + radius)};
        }
    }
    return Box::Between({min, at.z}, {max, at.z});
}

Box Collider::Bounds() const { return Around(PiecesNow()); }

Box Collider::BoundsAtUnitScale() const {
    Quaternion turn = Place().WorldRotation();
    Matrix world{turn * Vec3(1, 0, 0), turn * Vec3(0, 1, 0), turn * Vec3(0, 0, 1), Place().WorldPosition(), false};
    LentList<Convex> pieces;
    PieceList list(*pieces, world, offset);
    AddPieces(list);
    return Around(*pieces);
}

bool Collider::Contains(Vec2 point) const {
    for (const Convex& piece : PiecesNow())
        if (!piece.IsEmptyInside() && piece.Touches(point)) return true;
    return false;
}

void Collider::Describe(TypeBuilder<Collider>& type) {
    type.Name("Engine", "Collider");
    type.Base<Component>();
    type.Field("material", &Collider::material);
    type.Property("trigger", &Collider::IsTrigger, &Collider::SetTrigger);
    type.Property("offset", &Collider::Offset, &Collider::SetOffset);
    type.Field("usedByEffector", &Collider::usedByEffector);
    type.Field("usedByComposite", &Collider::usedByComposite);
    type.Field("autoTiling", &Collider::autoTiling);
}

}

template struct Registered<engine::Collider>;
