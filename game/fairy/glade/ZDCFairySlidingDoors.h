#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// Two leaves that a tap slides apart or together. Each has two children: its look while shut, and while open.
class ZDCFairySlidingDoors : public ZDInteractive, public IFixture {
public:
    Ref<Transform> leftDoor, rightDoor;
    Ref<AudioClip> sound1, sound2;  // opening, closing
    bool isOpen = false;

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac1, ac2;
    std::vector<ColliderLock> locks;  // while they slide

    Routine SlideDoors(float distanceLeft, float distanceRight, bool isOpening);
    void SetBoxColliderValues(bool value);

    static void Describe(TypeBuilder<ZDCFairySlidingDoors>& type);
    friend TypeAccess;
};
