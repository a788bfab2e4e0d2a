#pragma once
#include "engine/core/Event.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// The switch that turns all bats into butterflies, and back. Its face shows what the next press brings.
class ZDCStairsRoomChangeButton : public Component, public IFixture {
public:
    using changeState = Event<>;
    static inline changeState change;

    Ref<SceneObject> batButton, ButterflyButton;
    bool isButterfly = false;

    bool IsBat() const { return !isButterfly; }

    int KeptState() const override { return isButterfly; }
    void TakeUpState(int state) override { Change(state); }

protected:
    void Start() override;

private:
    bool canClick = true;

    void ChangeButtonClick_OnPointerDown(Object* sender, Vec2 position);
    Routine YChange();
    void Change(bool toButterfly);

    static void Describe(TypeBuilder<ZDCStairsRoomChangeButton>& type);
    friend TypeAccess;
};
