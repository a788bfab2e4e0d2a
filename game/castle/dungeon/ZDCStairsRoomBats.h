#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/handles/RefCounter.h"
#include "game/kit/Voice.h"

/// The dark window in which the bats live, and the sound of their wings. It takes touches while one of them rests.
class ZDCStairsRoomBats : public Component {
public:
    Ref<AudioClip> flyingBatsSound;

    void bats1();  // starts the sound, which then goes on
    RefCounter::Handle LetRest() { return restingBats.GetHandle(); }

protected:
    void Start() override;

private:
    Kit::Voice ac;
    RefCounter restingBats;

    void TakeTouches(RefCounter* counter, uint32_t count);

    static void Describe(TypeBuilder<ZDCStairsRoomBats>& type);
    friend TypeAccess;
};
