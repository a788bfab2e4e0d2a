#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The rope of the stage curtain: it goes down when pulled and comes back up.
class ZDCBallRoomRope : public Component {
public:
    void RopeSlideAnimtion();

private:
    void RoadSlideUp();

    static void Describe(TypeBuilder<ZDCBallRoomRope>& type);
    friend TypeAccess;
};
