#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// For whatever is shut: a door, a lid, a drawer. What is let go on it and falls off has knocked, and is answered as a
/// tap there would be: it opens, or rattles while it is locked.
class ShutDoor : public ZDBehaviour {
public:
    Ref<SceneObject> inside;  // while this is shown it is open, and nothing knocks; none: it is shut while it is active

protected:
    void Start() override;

private:
    Ref<Collider> front;

    bool IsShut() const;
    void HandleFinger(Vec2 position);
    Routine Answer(Ref<ZDDraggableObject> thing, Vec2 position);

    static void Describe(TypeBuilder<ShutDoor>& type);
    friend TypeAccess;
};
