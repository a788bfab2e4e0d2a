#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// The sounds of a pair of doors that taps open and close. Their pictures are for another component to change.
class ZDCCastleLivingRoomEntranceDoors : public Component, public IFixture {
public:
    Ref<AudioClip> isClosedClip, isOpenClip;  // by the state before the tap
    bool isOpen = false;

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { ClickableObject_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleLivingRoomEntranceDoors>& type);
    friend TypeAccess;
};
