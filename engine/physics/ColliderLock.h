#pragma once
#include <utility>
#include "engine/core/Ref.h"
#include "engine/physics/fwd.h"

namespace engine {

/// Keeps a collider off while it lives, see `Collider::Lock`. `lock = {}` gives it back early. As a local
/// variable of a routine it ends with the routine, however that ends.
class [[nodiscard]] ColliderLock {
public:
    ColliderLock() = default;
    ColliderLock(ColliderLock&& other) noexcept : collider(std::exchange(other.collider, nullptr)) {}
    ColliderLock& operator=(ColliderLock other) noexcept {
        std::swap(collider, other.collider);
        return *this;
    }
    ~ColliderLock();

    explicit operator bool() const;

private:
    Ref<Collider> collider;

    explicit ColliderLock(Collider& locked);
    friend Collider;
};

}
