#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The sounds of a pair of doors that taps open and close. Their pictures are for another component to change.
class ZDCCastleLivingRoomEntranceDoors : public Component {
public:
    Ref<AudioClip> isClosedClip, isOpenClip;  // by the state before the tap
    bool isOpen = false;

protected:
    void Start() override;

private:
    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleLivingRoomEntranceDoors>& type);
    friend TypeAccess;
};
