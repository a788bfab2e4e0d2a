#pragma once
#include "game/core/objects/ZDInteractive.h"

/// One of the frog's bubbles. Once let go it sways upward, out of the room, unless a tap pops it.
class ZDCBathRoomBigBubble : public ZDInteractive {
public:
    void StartAnimation();

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Routine ZigZacAnimation();

    static void Describe(TypeBuilder<ZDCBathRoomBigBubble>& type);
    friend TypeAccess;
};
