#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A tap switches off every sprite at and below it. Nothing here switches them on again.
class bulbswitch : public ZDInteractive {
public:
    Ref<SpriteRenderer> sr;  // stored only

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<bulbswitch>& type);
    friend TypeAccess;
};
