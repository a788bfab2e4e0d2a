#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// For whatever is shut: a door, a lid, a drawer. It opens, or rattles while it is locked, for what is let go on it and
/// has room behind it, and that goes in then. What falls off has knocked, and is answered as a tap there would be.
class ShutDoor : public ZDBehaviour {
public:
    /// While this is shown it is open, and nothing knocks. None: it is shut while it is active, and the `IFixture` that
    /// it is a part of, if any, keeps a 0.
    Ref<SceneObject> inside;

protected:
    void Start() override;

private:
    Ref<Collider> front;

    bool IsShut() const;
    void HandleFinger(Vec2 position);
    float SecondsUntilRoomFor(ZDDraggableObject& thing, Vec2 position) const;
    void Knock(Vec2 position);
    Routine Answer(Ref<ZDDraggableObject> thing, Vec2 position);

    static void Describe(TypeBuilder<ShutDoor>& type);
    friend TypeAccess;
};
