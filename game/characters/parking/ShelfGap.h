#pragma once
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// While a doll or a pet is held over the open shelf, an empty object stands in for it there and keeps a gap open.
class ShelfGap {
public:
    void Make(SceneObject& held);
    void Remove();                                           // with its doll or pet: it may stand on the shelf
    void Follow(ZDDraggableObject& held, bool isOverShelf);  // in each frame of a drag, while the shelf is open
    void Close(SceneObject& held);
    bool IsOpen() const;

private:
    Ref<SceneObject> empty;  // the shelf's delete group destroys it; there is no gap from then on
};
