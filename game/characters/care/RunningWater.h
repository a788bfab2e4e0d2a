#pragma once
#include "engine/core/math/Vec2.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// Where water comes down on heads. Foam goes off a doll; off a pet goes all that it is covered with. What is carried,
/// such as a watering can, senses where its water falls, and rinses while that runs; a tap calls `Rinse`.
class RunningWater : public ZDBehaviour {
public:
    void Rinse();  // all who have their heads in its collider

protected:
    void Start() override;

private:
    void HandleHold(Object* sender, Vec2 finger);
    bool Runs() const;

    static void Describe(TypeBuilder<RunningWater>& type);
    friend TypeAccess;
};
