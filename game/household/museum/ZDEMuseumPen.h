#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A pen that tilts and scribbles while its origin, the nib, is held over the guest book.
class ZDEMuseumPen : public ZDInteractive {
public:
    Ref<AudioClip> scriblingSound;
    bool soundIsPlaying = false;

protected:
    void Start() override;
    void OnEnabled() override { FallSilent(); }
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;

    bool IsOverBook();
    void FallSilent();

    static void Describe(TypeBuilder<ZDEMuseumPen>& type);
    friend TypeAccess;
};
