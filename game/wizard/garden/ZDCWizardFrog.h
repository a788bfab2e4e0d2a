#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// A frog that leaps between two places. It starts at the right one; its own picture faces right.
class ZDCWizardFrog : public ZDBehaviour, public IFixture {
public:
    Ref<AudioClip> sound;

    int KeptState() const override { return onLeft; }
    void TakeUpState(int) override { Clickable_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool onLeft = false;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardFrog>& type);
    friend TypeAccess;
};
