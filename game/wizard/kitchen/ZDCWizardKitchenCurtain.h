#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

/// A curtain that a tap gathers towards its origin, and the next one draws again.
class ZDCWizardKitchenCurtain : public ZDBehaviour, public IFixture {
public:
    bool isOpen = false;
    Ref<AudioClip> sound;

    int KeptState() const override { return isOpen; }
    void TakeUpState(int state) override;

protected:
    void Start() override;

private:
    Kit::TapLock moving;

    void HandlePointerDown(Object* sender, Vec2 position);
    float Width() const { return isOpen ? 0.15f : 1; }
    void AnimationEnded() { moving = {}; }
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardKitchenCurtain>& type);
    friend TypeAccess;
};
