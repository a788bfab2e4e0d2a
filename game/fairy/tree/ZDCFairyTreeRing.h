#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Keeps taps off its object for 2 s after each, so that what the tap began can play out.
class ZDCFairyTreeRing : public ZDInteractive {
protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCFairyTreeRing>& type);
    friend TypeAccess;
};
