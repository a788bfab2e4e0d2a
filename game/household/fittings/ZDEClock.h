#pragma once
#include "engine/core/Date.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A clock that starts at the device's time and then runs a minute every second. A tap winds it four hours on.
class ZDEClock : public ZDInteractive {
public:
    Ref<Transform> arm1, arm2, armSec;  // hours, minutes, seconds
    float hourOffset = 0;
    int startRot1 = 0, startRot2 = 0, startRot3 = 0;  // degrees of the hands at twelve; the third has no effect
    bool linearSecond = false;                        // the second hand sweeps instead of ticking
    bool updateTime = false;                          // else it stands still
    Ref<AudioClip> sound;                             // the winding lasts as long; without one taps do nothing

    void SetClock(int minutes);  // later by so many

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Date time;
    Kit::Voice aud;
    int second = 0;  // the second hand's next angle
    bool isPlay = false;

    void StartTime();
    void SetClockMinute() { SetClock(1); }
    void SetSeconds();
    Routine YMoveClock();

    static void Describe(TypeBuilder<ZDEClock>& type);
    friend TypeAccess;
};
