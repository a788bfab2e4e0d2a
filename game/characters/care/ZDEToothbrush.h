#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Voice.h"

/// Held over a mouth it puts its bristles on it, and after a moment begins to scrub.
class ZDEToothbrush : public ZDInteractive {
public:
    float leftSideRotate = 0;
    bool leftMirror = false;
    bool left = true;  // which of the two poses it takes at a mouth
    float rightSideRotate = 0;
    bool rightMirror = false;
    float brushDelay = 1.2f;
    float brushLength = 0.5f;  // stored only
    float brushSpeed = 10;
    Vec2 brushLocation{};  // of the bristles in its picture
    Ref<SceneObject> toothpasteParticle;
    Ref<AudioClip> brushSound;
    SensitiveType mouthSocket;

    Vec2 BrushPoint();  // the bristles, in the world
    void HandleResize(Object* sender);

protected:
    void OnDisabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverExit(Object* sender, ZDHovering* hover) override;
    void OnOverHoverEnter(Object* sender, ZDHovering* hover) override;

private:
    bool canBrush = true;  // false while it scrubs
    Ref<SceneObject> tempPart;
    Kit::Voice aud;

    void Mirror(bool mirrored);
    void StartBrushing(const ZDHovering& mouth);
    void StopBrushing();
    Routine YBrush();

    static void Describe(TypeBuilder<ZDEToothbrush>& type);
    friend TypeAccess;
};
