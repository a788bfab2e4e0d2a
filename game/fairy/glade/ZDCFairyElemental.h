#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

/// A sprite of nature that answers the first tap, vanishes at the second and comes back later. Its picture is on its
/// own object.
class ZDCFairyElemental : public ZDInteractive {
public:
    int clicked = 0;         // taps since it appeared
    float respawnTimer = 0;  // seconds
    Ref<AudioClip> sound, fade;

    void Respawn();

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac, ac2;
    Kit::TapLock whileGone;

    Routine FadingAnimation(float alpha, bool boxValue);

    static void Describe(TypeBuilder<ZDCFairyElemental>& type);
    friend TypeAccess;
};
