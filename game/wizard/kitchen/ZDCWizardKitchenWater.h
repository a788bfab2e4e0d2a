#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// Water that never stops: it is heard all the time, and its picture flickers over the one behind it.
class ZDCWizardKitchenWater : public ZDBehaviour {
public:
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    Kit::Voice ac;
    Ref<SpriteRenderer> sr;

    Routine WaterAnimation();

    static void Describe(TypeBuilder<ZDCWizardKitchenWater>& type);
    friend TypeAccess;
};
