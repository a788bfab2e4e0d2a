#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// An alarm clock. A tap makes it ring for five seconds, or until the next tap; meanwhile the sleepers' eyes are open.
class ZDCWizardClock : public ZDBehaviour {
public:
    float shakeBy = 0;  // degrees
    Ref<AudioClip> sound;
    bool isOn = false;
    std::vector<RComponent> beds;  // their sockets

    void StopClock();
    void Reset();  // upright

protected:
    void Start() override;

private:
    Kit::Voice ac;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    void SetSleepersAwake(bool areAwake);

    static void Describe(TypeBuilder<ZDCWizardClock>& type);
    friend TypeAccess;
};
