#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A spray bottle that pumps while it is over a window, and turns round to face it. A window is a hover region
/// with "window" in its name or "windowarea" in its type; "windowleft" in the name marks the other side.
class ZDEWindowCleaner : public ZDInteractive {
public:
    Ref<Transform> handle;  // the trigger
    Ref<AudioClip> spraySound;
    bool leftSide = false;  // is mirrored at "windowleft" instead of at the others

    void Spray(bool flip);
    void NoSpray();

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverHoverEnter(Object* sender, ZDHovering* hover) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverExit(Object* sender, ZDHovering* hover) override;

private:
    Ref<ParticleSystem> part;

    Routine YPump();

    static void Describe(TypeBuilder<ZDEWindowCleaner>& type);
    friend TypeAccess;
};
