#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// Gems that ring at a tap and sparkle for six seconds, with the first particle system at or below them.
class ZDCFairySavingGems : public ZDInteractive {
public:
    bool isOn = false;
    Ref<AudioClip> sound;

    void Reset();

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;

    static void Describe(TypeBuilder<ZDCFairySavingGems>& type);
    friend TypeAccess;
};
