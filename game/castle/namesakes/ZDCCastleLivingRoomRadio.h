#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The radio that scenes and saves name without a namespace. Unlike the castle's own it only clicks.
class ZDCCastleLivingRoomRadio : public Component {
public:
    Ref<AudioClip> onOfClip;
    Ref<AudioClip> radioClip;  // stored only
    bool isOn = false;

protected:
    void Start() override;

private:
    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleLivingRoomRadio>& type);
    friend TypeAccess;
};
