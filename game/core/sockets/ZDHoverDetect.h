#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDHovering;

/// Senses hover regions at a point of its draggable, a spoon's tip, instead of at the finger. The
/// regions' own events do not come for it; listen to the detector. Its events stand in the place of
/// the hooks of the same names. "Exit" comes before the first "enter", with no region; after a release
/// the last region stays current until the next hold.
class ZDHoverDetect : public ZDInteractive {
public:
    Ref<Transform> targetPoint;
    float castRadius = 0;
    Ref<ZDHovering> currentHovering;
    DelegateHovering OnOverHoverEnter;
    DelegateHovering OnOverHoverExit;
    DelegateHovering OnOverHoverHold;
    DelegateHovering OnOverHoverDrag;
    float hoverTime = 0;

    void CallOnOverHoverHold(ZDHovering* hover);

protected:
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerDrag(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDHoverDetect>& type);
    friend TypeAccess;
};
