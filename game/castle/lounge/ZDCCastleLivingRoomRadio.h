#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

namespace Castle {

/// A radio that plays from one tap to the next. It always starts silent.
class ZDCCastleLivingRoomRadio : public Component {
public:
    Ref<AudioClip> onOfClip, radioClip;
    Ref<ZDEInstantiateParticleSystem> particle;  // optional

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
