#pragma once
#include "game/behaviours/frames/FrameAnimation.h"

/// A frame animation that other behaviours start. Each step switches its frame off and on, also when it is
/// shown already, so that what the frame does when enabled begins anew.
class ZDEObjectAnimation : public FrameAnimation<ZDEObjectAnimation, ZDBehaviour> {
public:
    void PlayTheAnimation();  // with the click sound; stops a running loop that has `stopIfLooping`

protected:
    bool RestartsShownFrame() const override { return true; }

private:
    static void Describe(TypeBuilder<ZDEObjectAnimation>& type);
    friend TypeAccess;
};
