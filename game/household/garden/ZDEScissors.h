#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDESprout;

/// Held over a full-grown plant that is not cut yet, they snap to it and snip three times. Only a bush is really cut.
class ZDEScissors : public ZDInteractive {
public:
    Ref<AudioClip> scissorSound;
    Ref<SpriteRenderer> scissorSprite;  // the blade that moves
    ZDSocketTag socket;                 // its offset places them at the plant

    bool IsOver() const { return snipped != nullptr; }

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;

private:
    Ref<ZDESprout> snipped;  // while they are held over it
    Kit::Voice scissorSoundAc{Kit::Voice::Heard::Everywhere};

    Ref<ZDESprout> FindPlant();
    void SetBlade(float angle);
    void Rest();
    Routine YMove(Ref<ZDESprout> plant);
    Routine YTurnBlade(float from, float to);

    static void Describe(TypeBuilder<ZDEScissors>& type);
    friend TypeAccess;
};
