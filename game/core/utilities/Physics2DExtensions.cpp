#include "game/core/utilities/Physics2DExtensions.h"
#include <algorithm>
#include "engine/core/LentList.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

namespace Physics2DExtensions {

namespace {
bool IsOn(const Ref<Collider>& collider) {
    return collider && collider->IsEnabled() && collider->Owner().IsActiveInHierarchy();
}
}

bool IsInsideSceneObject(SceneObject& a, SceneObject& b) {
    LentList<Ref<Collider>> ofA, ofB;
    a.AllBelow(*ofA);
    b.AllBelow(*ofB);
    return !ofA->empty() && !ofB->empty() && AreCollidersAInsideCollidersB(*ofA, *ofB);
}

bool AreCollidersAInsideCollidersB(std::span<const Ref<Collider>> collidersA,
                                   std::span<const Ref<Collider>> collidersB) {
    return std::all_of(collidersA.begin(), collidersA.end(), [&](const Ref<Collider>& each) {
        return !IsOn(each) || IsColliderAInsideColliders(*each, collidersB);
    });
}

bool IsColliderAInsideColliders(const Collider& A, std::span<const Ref<Collider>> colliders) {
    return std::any_of(colliders.begin(), colliders.end(),
                       [&](const Ref<Collider>& each) { return IsOn(each) && IsInsideCollider(A, *each); });
}

bool IsInsideCollider(const Collider& A, const Collider& B) {
    if (&A == &B) return false;
    Box inner = A.Bounds(), outer = B.Bounds();
    outer.center.z = inner.center.z;
    if (!BoundsIsEncapsulated(outer, inner)) return false;
    ColliderDistance distance = engine::Physics::Distance(A, B);
    if (distance.distance >= 0) return false;
    Vec2 probeB = distance.pointB - distance.normal * 0.005f, probeA = distance.pointA + distance.normal * 0.005f;
    return A.Contains(probeB) != B.Contains(probeA);
}

bool BoundsIsEncapsulated(const Box& Encapsulator, const Box& Encapsulating) {
    auto contains = [&](const Vec3& point) {
        Vec3 low = Encapsulator.Min(), high = Encapsulator.Max();
        return point.x >= low.x && point.y >= low.y && point.z >= low.z && point.x <= high.x && point.y <= high.y &&
               point.z <= high.z;
    };
    return contains(Encapsulating.Min()) && contains(Encapsulating.Max());
}

}
