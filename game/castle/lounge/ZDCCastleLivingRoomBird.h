#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"

namespace Castle {

/// A bird that chirps at a tap and pushes its body to one side, by lot.
class ZDCCastleLivingRoomBird : public Component {
public:
    Ref<AudioClip> playedSound;
    int time = 0;  // seconds without taps after a hop

protected:
    void Start() override;
    virtual float HopForce() const { return 150; }

private:
    RoutineHandle animationDelay;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    Routine Hop();

    static void Describe(TypeBuilder<ZDCCastleLivingRoomBird>& type);
    friend TypeAccess;
};

}
