#pragma once
#include "game/behaviours/frames/FrameAnimation.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"

/// A frame animation that a press starts: a drawer opens on one press and closes on the next.
/// A press during a run only clicks, or stops the run with `stopIfLooping`.
class ZDEClickObjectAnimation : public FrameAnimation<ZDEClickObjectAnimation, ZDInteractive>, public IFixture {
public:
    float volume = 1;        // of the begin and end sounds
    float endLoopDelay = 0;  // extra wait at each end of a loop

    bool isInOriginalState() const { return _isInOriginalState; }  // turns with every run; not saved

    int KeptState() const override { return loop ? stopIfLooping && isPlaying : !circularPlay && isPlaying != inverse; }
    void TakeUpState(int) override;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

    float VoiceVolume() const override { return volume; }
    float PauseAtEnds() const override { return endLoopDelay + (circularPlay ? 0 : frameSpeed); }
    void OnRunBegins() override { _isInOriginalState = !_isInOriginalState; }

private:
    bool _isInOriginalState = true;

    static void Describe(TypeBuilder<ZDEClickObjectAnimation>& type);
    friend TypeAccess;
};
