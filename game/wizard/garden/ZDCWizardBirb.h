#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// An egg, shown by its own renderer. One tap hatches the chick; the next takes the rest of the shell away for good.
class ZDCWizardBirb : public ZDBehaviour, public IFixture {
public:
    Ref<Sprite> halfEgg;
    Ref<SpriteRenderer> birb;  // the chick
    Ref<AudioClip> hatchSound;

    int KeptState() const override { return isHatched ? isShellGone ? 2 : 1 : 0; }
    void TakeUpState(int state) override {
        for (int taps = 0; taps < state; ++taps) Clickable_OnPointerDown(nullptr, {});
    }

protected:
    void Start() override;

private:
    bool isHatched = false, isShellGone = false;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardBirb>& type);
    friend TypeAccess;
};
