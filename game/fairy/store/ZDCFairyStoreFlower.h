#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

/// A flower that bounces, sparkles and sounds at a tap, and takes no other until it is still.
class ZDCFairyStoreFlower : public ZDInteractive {
public:
    Ref<AudioClip> sound;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    Kit::TapLock whileBouncing;

    void EnableBC2D();

    static void Describe(TypeBuilder<ZDCFairyStoreFlower>& type);
    friend TypeAccess;
};
