#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// Gives a door of two frames one sound for opening and one for closing. It goes by the frame of the
/// `ZDEClickObjectAnimation` beside it, so it must come after that one among the components.
class ZDCTwoSoundTriggers : public ZDInteractive {
public:
    Ref<AudioClip> openSound, closeSound;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac1, ac2;

    static void Describe(TypeBuilder<ZDCTwoSoundTriggers>& type);
    friend TypeAccess;
};
