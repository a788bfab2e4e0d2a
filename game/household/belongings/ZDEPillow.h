#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDDraggableObject;

/// A pillow with two pictures. A bed chooses between them; picking it up shows the first.
class ZDEPillow : public ZDInteractive {
public:
    Ref<Sprite> sprite0, sprite1;

    Ref<ZDDraggableObject> ZDO() { return Draggable(); }
    void SetState(int state, bool isinBed);  // from 1 on `sprite0`, below it `sprite1`

protected:
    void OnPointerDown(Object*, Vec2) override { SetState(1, false); }

private:
    static void Describe(TypeBuilder<ZDEPillow>& type);
    friend TypeAccess;
};
