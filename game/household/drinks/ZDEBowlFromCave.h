#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDHoverTag.h"
#include "game/kit/Voice.h"

class ZDHovering;

/// A bowl whose water is a picture that shrinks while the bowl is held at a mouth. Others, such as rain, let it grow.
class ZDEBowlFromCave : public ZDInteractive {
public:
    ZDHoverTag mouth, petMouth;
    Ref<Transform> growThis;  // its x scale is the amount of water
    Ref<AudioClip> drinkingSound;

protected:
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverExit(Object* sender, ZDHovering* hover) override;

private:
    bool alreadyCalled = false;  // is being drunk from
    Kit::Voice ac;

    void StopDrinking();
    Routine YDrink();

    static void Describe(TypeBuilder<ZDEBowlFromCave>& type);
    friend TypeAccess;
};
