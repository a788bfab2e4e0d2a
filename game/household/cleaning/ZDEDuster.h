#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A feather duster. Over a patch of dust it wiggles, puffs and hums, and after a while the patch is wiped.
class ZDEDuster : public ZDInteractive {
public:
    Ref<SpriteRenderer> holdSprite;  // its first child marks the tip of the brush
    Ref<SpriteRenderer> restSprite;
    Ref<AudioClip> dustSound;
    Vec2 offset{};  // of the support collider

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverHoverEnter(Object* sender, ZDHovering* hover) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverDrag(Object* sender, ZDHovering* hover) override;
    void OnOverHoverExit(Object* sender, ZDHovering* hover) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;

private:
    Ref<ParticleSystem> part;  // its own puffs, or else those of the first patch that had some
    Kit::Voice aud;

    void HandleRotate(Object* sender);
    void ShowHeld(bool held);
    void StopWiggling();
    Routine YWiggle();

    static void Describe(TypeBuilder<ZDEDuster>& type);
    friend TypeAccess;
};
