#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// The dial of the music box, a quarter turn for each tap. It turns to the position before the tap and answers the one
/// after it, so a dial that is to point at its tune begins turned by -270 degrees.
class ZDCBallRoomSelector : public Component, public IFixture {
public:
    Ref<AudioClip> tapePlayerClickSound;

    int GetSelectorPosition() const { return selectorPosition % 4; }

    int KeptState() const override { return selectorPosition; }
    void TakeUpState(int state) override {
        selectorPosition = state - 1;
        MoveSelector();
    }

protected:
    void Start() override;

private:
    int selectorPosition = 0;  // 1 to 4 after a tap

    void Click_OnPointerDown(Object* sender, Vec2 position);
    void MoveSelector();
    void PlaySelectorAnim();

    static void Describe(TypeBuilder<ZDCBallRoomSelector>& type);
    friend TypeAccess;
};
