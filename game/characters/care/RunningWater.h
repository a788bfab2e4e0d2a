#pragma once
#include <optional>
#include "engine/core/math/Box.h"
#include "engine/core/math/Vec2.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// Where water comes down on heads. Foam goes off a doll; off a pet goes all that it is covered with. What is carried,
/// such as a watering can, rinses all whom its drops reach; a tap calls `Rinse`.
class RunningWater : public ZDBehaviour {
public:
    void Rinse();  // all who have their heads in its collider

protected:
    void Start() override;

private:
    void HandleHold(Object* sender, Vec2 finger);
    std::optional<Box> Drops() const;  // around all that one sees now

    static void Describe(TypeBuilder<RunningWater>& type);
    friend TypeAccess;
};
