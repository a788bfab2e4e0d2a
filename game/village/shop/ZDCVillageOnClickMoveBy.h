#pragma once
#include "engine/core/math/Vec3.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// Moves an object on at each tap, or out and back in turn. It stands in the fixed part of its room.
class ZDCVillageOnClickMoveBy : public ZDBehaviour, public IFixture {
public:
    Vec2 value{};                   // along the object's own axes
    Ref<SceneObject> objectToMove;  // none: its own
    float time = 0;                 // 0: a second
    bool isToggle = false;

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { HandlePointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool isOn = false;
    Vec3 goal;
    double arrival = 0;

    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageOnClickMoveBy>& type);
    friend TypeAccess;
};
