#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

namespace Castle {

/// A radio that plays from one tap to the next. A `RoomTuneDucker` on its object is on while it plays.
class ZDCCastleLivingRoomRadio : public Component, public IFixture {
public:
    Ref<AudioClip> onOfClip, radioClip;
    Ref<ZDEInstantiateParticleSystem> particle;  // optional

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { ClickableObject_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    Kit::Voice audioController;
    bool isOn = false;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleLivingRoomRadio>& type);
    friend TypeAccess;
};

}
