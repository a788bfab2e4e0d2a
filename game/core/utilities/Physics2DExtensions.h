#pragma once
#include <span>
#include "game/core/Engine.h"

/// Whether the colliders of one object lie inside those of another.
namespace Physics2DExtensions {
bool IsInsideSceneObject(SceneObject& a, SceneObject& b);
bool AreCollidersAInsideCollidersB(std::span<const Ref<Collider>> collidersA,
                                   std::span<const Ref<Collider>> collidersB);
bool IsColliderAInsideColliders(const Collider& A, std::span<const Ref<Collider>> colliders);
bool IsInsideCollider(const Collider& A, const Collider& B);
bool BoundsIsEncapsulated(const Box& Encapsulator, const Box& Encapsulating);
}
