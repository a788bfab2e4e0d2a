#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// A tape player that a tap starts and stops. While it plays its light blinks, and it goes on after a load. The state
/// machine of `cupboard` is sent "OnTrigger" at each start and "OnReset" at each stop.
class ZDCCastleTapePlayer : public ZDBehaviour {
public:
    Ref<SpriteRenderer> lightIndicator;
    Ref<Transform> cupboard;
    Ref<AudioClip> loopSound;
    bool isPlaying = false;

protected:
    void Start() override;

private:
    Kit::Voice ac;

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleAfterLoad();
    void Play();
    void PlaySound();
    void TellCupboard(const std::string& event);
    Routine BlinkLightIndicator();

    static void Describe(TypeBuilder<ZDCCastleTapePlayer>& type);
    friend TypeAccess;
};
