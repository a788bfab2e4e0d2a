#pragma once
#include "game/core/objects/ZDInteractive.h"

/// The parts of a doll's face that show how it feels, and how far they lie from their usual heights.
class ZDEEmotions : public ZDInteractive {
public:
    static constexpr float defaultEyes1 = 0.4f;

    Ref<SpriteRenderer> eyebrowsRenderer;
    Ref<SpriteRenderer> cry;  // the tears
    Ref<SpriteRenderer> noseRenderer;
    Ref<SpriteRenderer> exterior;  // the lips, which lipstick colours
    Ref<SpriteRenderer> interior;  // the mouth between them
    float offsetMouths = 0, offsetEyes = 0;

    float GetEyesDefaultPosition() const { return defaultEyes1; }

private:
    static void Describe(TypeBuilder<ZDEEmotions>& type);
    friend TypeAccess;
};
