#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

/// The dark window in which the bats live, and the sound of their wings.
class ZDCStairsRoomBats : public Component {
public:
    Ref<AudioClip> flyingBatsSound;

    void bats1();  // starts the sound, which then goes on

private:
    Kit::Voice ac;

    static void Describe(TypeBuilder<ZDCStairsRoomBats>& type);
    friend TypeAccess;
};
