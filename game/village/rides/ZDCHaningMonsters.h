#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

/// A switch that sets a row of hanging monsters bobbing, each at a pace of its own, and brings them to rest again.
class ZDCHaningMonsters : public ZDBehaviour, public IFixture {
public:
    Ref<Transform> monsters;  // all below it bob
    Ref<AudioClip> sound;

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { HandlePointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    Kit::Voice ac;
    bool isOn = false;
    Kit::TapLock lock;  // until the first monster is at rest

    void HandlePointerDown(Object* sender, Vec2 position);
    void EnableBc2d();

    static void Describe(TypeBuilder<ZDCHaningMonsters>& type);
    friend TypeAccess;
};
