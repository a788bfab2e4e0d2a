#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A curtain that a finger draws across a window or gathers at its side. It stretches from its picture's pivot,
/// by the same step in every frame in which the finger moves. Its clickable must not act as background.
class ZDCFairyCurtain : public ZDInteractive {
public:
    float minX = 0, maxX = 0;  // of its scale
    Ref<AudioClip> sound;
    bool isLeft = true;  // widens to the right

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;

private:
    static constexpr float speed = 0.1f;
    Vec2 lastMousePosition{};
    Kit::Voice ac;

    static void Describe(TypeBuilder<ZDCFairyCurtain>& type);
    friend TypeAccess;
};
