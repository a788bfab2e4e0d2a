#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// A till whose drawer springs open at every third tap, and shuts at the next.
class ZDCVillageCashCounter : public ZDBehaviour, public IFixture {
public:
    Ref<AudioClip> clickSound, openSound;
    Ref<SpriteRenderer> cashier;  // the open drawer

    int KeptState() const override { return isOpen ? 3 : clickCount; }
    void TakeUpState(int state) override {
        for (int taps = 0; taps < state; ++taps) HandlePointerDown(nullptr, {});
    }

protected:
    void Start() override;

private:
    int clickCount = 0;
    bool isOpen = false;

    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageCashCounter>& type);
    friend TypeAccess;
};
